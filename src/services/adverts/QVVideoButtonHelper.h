#pragma once
#include "core/Engine.h"

#include <string>

namespace engine {
class Text;
}

class QVButton;
class ToolTip;

// Keeps a button usable only while a rewarded video can be watched, and explains a refused press in a tooltip. It sets
// the button's flag in every frame: whoever wants the button off gives a condition of their own.
class QVVideoButtonHelper : public Component {
public:
    bool EvaluateInteractableState() const;

    void SetCustomInteractEvaluation(Callback<bool()> condition) { m_customInteractEvaluation = condition; }
    void ClearInteractableOverride() { m_customInteractEvaluation = {}; }
    void SetCustomDisabledText(Callback<std::string()> text) { m_customTextWhenDisabled = text; }
    void ClearCustomDisabledText() { m_customTextWhenDisabled = {}; }

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void OnClickAttempt(bool accepted);
    std::string Explanation() const;

    Ref<QVButton> m_button;
    Ref<Text> m_videoTooltipText;
    Ref<ToolTip> m_videoTooltip;

    Callback<bool()> m_customInteractEvaluation;
    Callback<std::string()> m_customTextWhenDisabled;

    DESCRIBE(QVVideoButtonHelper, Component, m_button, m_videoTooltipText, m_videoTooltip)
};
