#include "menus/rewards/DailyRewardsPage.h"
#include "common/events/EventDispatch.h"
#include "common/ui/buttons/QVButton.h"
#include "menus/rewards/DailyRewardDay.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(DailyRewardsPage);

void DailyRewardsPage::BeforeShow(const std::any&) {
    EventDispatch::RegisterInterest("TrustedTimeChanged", this, &DailyRewardsPage::Init);
    AppsFlyerAnalyticsCollector::SetAdPosition(AppsFlyerAnalyticsCollector::AdPosition::DailyReward);
    Init();
}

void DailyRewardsPage::AfterHide() { EventDispatch::UnregisterInterest("TrustedTimeChanged", this); }

void DailyRewardsPage::Init() {
    using enum DailyRewardDay::State;
    DailyRewards::UpdateRewardDue();
    m_claimButtonEnabled = DailyRewards::IsRewardDue();
    m_nextButton->SetInteractable(!m_claimButtonEnabled);
    const int currentDay = DailyRewards::NextRewardIndex();
    for (int day = 0; day < std::ssize(m_days); ++day) {
        const auto state = day < currentDay ? Completed : day > currentDay ? Later : m_claimButtonEnabled ? Due : Next;
        m_days[day]->Show(day, DailyRewards::GetPrize(day), state);
    }
}

// Updates the remaining time. Also updates the whole page when a reward becomes due or expires, which can happen at
// midnight.
Routine DailyRewardsPage::CountDown() {
    for (;; co_await NextFrame()) {
        if (DailyRewards::IsRewardDue() != m_claimButtonEnabled) Init();
        const TimeSpan remaining = DailyRewards::UntilNextDay();
        m_days[DailyRewards::NextRewardIndex()]->SetTimeRemaining(
            fmt::format("{:02}:{:02}:{:02}", remaining.Hours(), remaining.Minutes(), remaining.Seconds()));
    }
}

void DailyRewardsPage::Trigger_ClaimReward() {
    DailyRewards::GiveReward();
    Init();
}

void DailyRewardsPage::Trigger_Next() { MenuStack::MoveToPage(MenuEnums::none); }

bool DailyRewardsPage::OnBackButton() {
    if (DailyRewards::IsRewardDue()) Trigger_ClaimReward();
    else Trigger_Next();
    return BackButtonHandler::BackButtonProcessed;
}
