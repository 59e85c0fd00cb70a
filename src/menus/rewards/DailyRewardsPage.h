#pragma once
#include "progress/rewards/DailyRewards.h"
#include "shell/stacks/MenuRoot.h"

class DailyRewardDay;
class QVButton;

// The page of daily rewards, shown before the main menu when a reward is due. The player can't leave the page without
// the reward: the back key claims it too.
class DailyRewardsPage : public MenuRoot {
public:
    void Trigger_ClaimReward();
    void Trigger_Next();
    bool OnBackButton() override;

protected:
    void BeforeShow(const std::any&) override;
    void AfterShow(const std::any&) override { StartWhileShown(CountDown()); }
    void AfterHide() override;

private:
    void Init();
    Routine CountDown();

    std::array<Ref<DailyRewardDay>, DailyRewards::LastDayIndex + 1> m_days;
    Ref<QVButton> m_nextButton;

    bool m_claimButtonEnabled = false;

    DESCRIBE(DailyRewardsPage, MenuRoot, m_days, m_nextButton, Trigger_ClaimReward, Trigger_Next)
};
