#include "progress/rewards/DailyRewards.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "common/time/Utilities.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "progress/stats/PlayerStats.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"
#include "progress/store/StoreUtils.h"
#include "progress/tutorial/TutorialProgress.h"
#include "services/adverts/RewardedVideoStatus.h"
#include "services/analytics/GameAnalyticsCollector.h"

REGISTER_TYPE(DailyRewards);

namespace {
constexpr std::string_view lastDateKey = "DailyRewardsDateLastChecked", nextIndexKey = "DailyRewardsNextRewardIndex",
                           cyclesKey = "DailyRewardsCompletedCycle";

Setting<bool> skipCalendar("skip-calendar", false, "the page of the daily rewards does not open by itself");

DateTime Today() { return TimeValidation::GetCurrentTimeLocal().Date(); }

StoreEntry& EntryOf(const DailyRewards::DailyReward& reward) {
    StoreEntry* entry = StoreContent::GetStoreEntry(reward.m_rewardPrizeIds);
    if (!entry) throw std::logic_error("the store has no daily reward named " + reward.m_rewardPrizeIds);
    return *entry;
}
}

void DailyRewards::OnStart() {
    LoadEvent::RegisterInterest(this, &DailyRewards::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &DailyRewards::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &DailyRewards::Event_GameDataUpdated);
    EventDispatch::RegisterInterest("OnEventAwarded", this, &DailyRewards::Event_OnEventAwarded,
                                    EventDispatch::Priority::Highest);
}

DateTime DailyRewards::FirstDate() { return *DateTime::FromParts(2000, 1, 1); }

std::span<const DailyRewards::DailyReward> DailyRewards::GetDailyRewardsList() {
    return NotNull() ? Instance()->m_dailyRewardsList : std::span<const DailyReward>();
}

StoreEntry& DailyRewards::GetPrize(int dayIndex) {
    StoreEntry& prize = EntryOf(GetDailyRewardForIndex(dayIndex));
    const bool owned = prize.m_type == StoreEntryType::Character && StoreContent::OneShot_IsPurchased(&prize);
    return owned ? EntryOf(GetDailyRewardForIndex(AlternatePrizeIndex)) : prize;
}

// Returns how long the next reward has been available; negative if the player must still wait.
TimeSpan DailyRewards::SinceNextDayBegan() const {
    return TimeValidation::GetCurrentTimeLocal() - m_lastDateChecked.AddDays(1);
}

void DailyRewards::UpdateRewardDue() {
    if (IsNull() || !TimeValidation::TrustedTime()) return;
    DailyRewards& calendar = *Instance();
    // The last claim can be dated up to two days ahead if the player has changed the time zone since. Keep this date.
    // Otherwise, changing the time zone back and forth would make a reward due each time.
    calendar.m_lastDateChecked = TimeValidation::Believable(calendar.m_lastDateChecked, Today().AddDays(2), Today());
    if (calendar.m_resetProgressOnDaySkip && calendar.IsSkippedDay()) calendar.ResetDay();
}

bool DailyRewards::DailyRewardsComeFirst() {
    UpdateRewardDue();
    return !skipCalendar() && IsRewardDue() && !TutorialProgress::IsTrackTutorialEnabled() &&
           PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total) > 1;
}

bool DailyRewards::IsRewardDue() {
    if (IsNull() || !TimeValidation::TrustedTime()) return false;
    const DailyRewards& calendar = *Instance();
    if (calendar.m_resetProgressOnDaySkip && calendar.IsSkippedDay()) return false;
    return IsFirstTime() || calendar.IsNextDay();
}

void DailyRewards::GiveReward() {
    if (!IsRewardDue()) return;
    const int day = NextRewardIndex();
    const StoreEntry& prize = GetPrize(day);
    const bool canBeDoubled = prize.m_type != StoreEntryType::Character && !prize.IsOneShot();
    Instance()->m_doubleRewardId = canBeDoubled ? prize.m_identifier : "";
    const bool offersVideo = Instance()->ShouldShowWatchAdButton();
    StorePurchases::RequestReward(prize.m_identifier, 1, RewardReason::DoubleDailyReward,
                                  StorePurchases::ShowDialog::Yes, StoreReason::DailyReward,
                                  offersVideo ? RewardDialogType::DoubleReward : RewardDialogType::SimpleReward);

    AppsFlyerAnalyticsCollector::AfAchievementUnlockedEvent("dailyreward", prize.m_identifier);
    GameAnalyticsCollector::CalendarCollectEvent(prize.m_identifier, day + 1);
    if (day == 0) GameAnalyticsCollector::FtueEvent("D1 Reward", "430", "Second results");
    Instance()->UpdateStats();
    PropertyStore::SaveDelayed();
}

bool DailyRewards::ShouldShowWatchAdButton() const {
    return !m_doubleRewardId.empty() && !StoreUtils::IsStoreBusy() &&
           RewardedVideoStatus::RewardedVideoWatchAllowed(/*checkAdvertisement=*/true);
}

// Gives the player the latest daily reward a second time, for watching a video.
void DailyRewards::Event_OnEventAwarded(const StoreEntry* entry) {
    if (!entry || entry->m_identifier != VideoStoreID || m_doubleRewardId.empty()) return;
    StorePurchases::RequestReward(std::exchange(m_doubleRewardId, {}), 1, RewardReason::DoubleDailyRewardConfirmation,
                                  StorePurchases::ShowDialog::Yes, StoreReason::DailyReward,
                                  RewardDialogType::DoubleRewardConfirmation);
}

void DailyRewards::UpdateStats() {
    m_lastDateChecked = Today();
    if (m_nextRewardIndex == LastDayIndex) ++m_completedCycle;
    m_nextRewardIndex = (m_nextRewardIndex + 1) % (LastDayIndex + 1);
}

void DailyRewards::ResetDay() {
    m_lastDateChecked = Today();
    m_nextRewardIndex = 0;
}

void DailyRewards::ResetToFirstDay() {
    Instance()->m_lastDateChecked = FirstDate();
    Instance()->m_nextRewardIndex = 0;
    PropertyStore::SaveDelayed();
}

void DailyRewards::Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type) {
    if (type == GameData::GameDataTypes::Server)
        m_resetProgressOnDaySkip = gameData.DailyRewards().resetProgressOnDaySkip;
}

void DailyRewards::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    const bool isNew = !properties.DoesPropertyExist(lastDateKey);
    m_lastDateChecked = isNew ? Today().AddDays(-1) : properties.TryGetDateTime(lastDateKey).value_or(FirstDate());
    m_nextRewardIndex = isNew ? 0 : properties.GetInt(nextIndexKey);
    if (m_nextRewardIndex < 0 || m_nextRewardIndex > LastDayIndex) m_nextRewardIndex = 0;
    m_completedCycle = isNew ? 0 : properties.GetInt(cyclesKey);
}

void DailyRewards::Event_OnGameDataSaveRequest() {
    PropertyStore::Store(lastDateKey, Utilities::DateTimeToString(m_lastDateChecked.Date()));
    PropertyStore::Store(nextIndexKey, m_nextRewardIndex);
    PropertyStore::Store(cyclesKey, m_completedCycle);
}
