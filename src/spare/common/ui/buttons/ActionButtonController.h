#pragma once
#include "core/Engine.h"

// Shows and hides the two buttons in the lower corners of a page, with a pop animation.
class ActionButtonController : public Component {
public:
    void SetLeftButton(bool shown) { Show(m_buttonRootLeft, shown); }
    void SetRightButton(bool shown) { Show(m_buttonRootRight, shown); }
    void ShowLeftButton() { SetLeftButton(true); }
    void ShowRightButton() { SetRightButton(true); }
    void HideLeftButton() { SetLeftButton(false); }
    void HideRightButton() { SetRightButton(false); }

private:
    static void Show(Ref<Object> root, bool shown);

    Ref<Object> m_buttonRootLeft, m_buttonRootRight;

    DESCRIBE(ActionButtonController, Component, m_buttonRootLeft, m_buttonRootRight, SetLeftButton, SetRightButton,
             ShowLeftButton, ShowRightButton, HideLeftButton, HideRightButton)
};
