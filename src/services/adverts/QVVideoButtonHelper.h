#pragma once
#include "core/Engine.h"
#include <string>

namespace engine {
class Text;
}

class QVButton;
class ToolTip;

// Enables a button only while a rewarded video can be watched, and explains a refused press in a tooltip. To disable
// the button for other reasons, use SetCustomInteractEvaluation.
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
