#pragma once
#include "shell/stacks/MenuRoot.h"

namespace engine {
class Animator;
}

// Counts down three seconds of real time, then resumes the run. The countdown stops while the window has no focus. The
// back key returns to the pause page.
class MenuCountDownPanel : public MenuRoot {
public:
    static constexpr int MAX_COUNT = 3;

    bool OnBackButton() override;

protected:
    void AfterShow(const std::any& parameters) override;
    void BeforeHide() override;
    void OnFocus(bool gained) override;

private:
    void Restart();
    Routine CountDown();

    Ref<Animator> m_Animator; // its trigger "reset" starts the animation of the countdown
    CallbackList<> m_onResume;

    Ref<Running> m_countDown;
    bool m_hasFocus = true;

    DESCRIBE(MenuCountDownPanel, MenuRoot, m_Animator, m_onResume)
};
