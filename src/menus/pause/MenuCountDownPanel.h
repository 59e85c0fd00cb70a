#pragma once
#include "shell/stacks/MenuRoot.h"

namespace engine {
class Animator;
}

// Counts three seconds of real time, and resumes the run. It waits while the window has no focus; the back key returns
// to the pause.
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

    // Authored
    Ref<Animator> m_Animator; // shows the count from its trigger "reset"
    CallbackList<> m_onResume;

    Ref<Running> m_countDown;
    bool m_hasFocus = true;

    DESCRIBE(MenuCountDownPanel, MenuRoot, m_Animator, m_onResume)
};
