#pragma once
#include "core/Engine.h"

namespace engine {
class Text;
}
class FreeRingsButtonContent;
class QVVideoButtonHelper;

// Shows the FreeRingsButtonContent on the same object: the number of rings, and whether the player can get them now.
class FreeRingsButtonView : public Component {
public:
    bool ButtonEnabled() const;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    bool CanBePressed() const;
    void ForgetText() { m_ringsAwarded = -1; }

    Ref<Text> m_freeRingsDescriptionText;
    Ref<QVVideoButtonHelper> m_qvVideoButtonHelper;

    Ref<FreeRingsButtonContent> m_content;
    int m_ringsAwarded = -1; // the number of rings in the button's text; -1 if the text must be written anew

    DESCRIBE(FreeRingsButtonView, Component, m_freeRingsDescriptionText, m_qvVideoButtonHelper, ButtonEnabled)
};
