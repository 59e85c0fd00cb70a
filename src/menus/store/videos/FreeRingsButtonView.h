#pragma once
#include "core/Engine.h"

namespace engine {
class Text;
}
class FreeRingsButtonContent;
class QVVideoButtonHelper;

// Shows the FreeRingsButtonContent of its object: how many rings there are, and whether they can be had.
class FreeRingsButtonView : public Component {
public:
    bool ButtonEnabled() const;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    bool CanBePressed() const;
    std::string WhyNot() const;
    void ForgetText() { m_ringsAwarded = -1; }

    // Authored
    Ref<Text> m_freeRingsDescriptionText;
    Ref<QVVideoButtonHelper> m_qvVideoButtonHelper;

    Ref<FreeRingsButtonContent> m_content;
    int m_ringsAwarded = -1; // as the text says

    DESCRIBE(FreeRingsButtonView, Component, m_freeRingsDescriptionText, m_qvVideoButtonHelper, ButtonEnabled)
};
