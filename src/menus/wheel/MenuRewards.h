#pragma once

#include "shell/stacks/MenuRoot.h"

namespace engine {
class ClipPlayer;
}

// The page with the missions and the wheel of fortune. To leave it, play the clip "Menu Rewards Close", which opens the
// next page at its end.
class MenuRewards : public MenuRoot {
public:
    bool IsBackButtonAllowed() override { return m_backButtonEnabled; }
    bool OnBackButton() override;
    void SetBackButtonEnabled(bool enabled) { m_backButtonEnabled = enabled; }

    void Action_AnimateOut();
    void Action_RewardProbability();

protected:
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    void Event_WheelOfFortuneStarted();
    void Event_WheelOfFortuneFinished();

    bool m_backButtonEnabled = true;
    Ref<ClipPlayer> m_animation;
    Ref<Object> m_info; // hidden while the wheel turns

    DESCRIBE(MenuRewards, MenuRoot, m_backButtonEnabled, m_animation, m_info, SetBackButtonEnabled, Action_AnimateOut,
             Action_RewardProbability)
};
