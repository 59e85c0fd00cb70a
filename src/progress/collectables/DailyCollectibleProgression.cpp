#include "progress/collectables/DailyCollectibleProgression.h"
#include "common/time/TimeValidation.h"
#include "core/time/TimeUtils.h"
#include "progress/collectables/DailyCollectibleReward.h"
#include "progress/stats/PlayerStats.h"
#include "progress/store/StoreEntry.h"
#include "services/analytics/GameAnalyticsCollector.h"

DateTime DailyCollectibleProgression::GetLocalTime() { return TimeValidation::GetCurrentTimeLocal(); }
bool DailyCollectibleProgression::TimeValidated() { return TimeValidation::TrustedTime(); }

void DailyCollectibleProgression::InitialiseNumberOfDays(int days, int cheatThreshold) {
    m_currentDayIndex = m_totalNonCheatRewardsReceived = 0;
    m_numberOfDays = days;
    SetCheatThreshold(cheatThreshold);
    m_currentDayStartTimeLocal = m_eventStartTime = GetLocalTime();
}

void DailyCollectibleProgression::SetCheatThreshold(int days) {
    m_cheatRewardDayThreshold = days;
    if (days < 0) m_offlineRewardedDays = 0;
}

void DailyCollectibleProgression::HandleCollectibleUpdate(int count) {
    if (count == std::ssize(m_collectedCollectibles)) return;
    InitialiseCollectibleState(count);
    Changed();
}

void DailyCollectibleProgression::HandleRewardScheduleUpdate(int days, int cheatThreshold) {
    if (days == m_numberOfDays && cheatThreshold == m_cheatRewardDayThreshold) return;
    if (days == m_numberOfDays) SetCheatThreshold(cheatThreshold);
    else InitialiseNumberOfDays(days, cheatThreshold);
    Changed();
}

void DailyCollectibleProgression::SetArticleRead() {
    m_newsfeedArticleRead = true;
    Changed();
}

void DailyCollectibleProgression::SetCollected(int index) {
    if (!IsItem(index)) return;
    m_collectedCollectibles[index] = true;
    Changed();
}

void DailyCollectibleProgression::ResetCollectionProgress() {
    InitialiseCollectibleState(int(m_collectedCollectibles.size()));
    Changed();
}

int DailyCollectibleProgression::TimesDayHasBeenRewarded(int dayIndex) const {
    const int rewardsFromThatDayOn = m_totalNonCheatRewardsReceived - dayIndex;
    return rewardsFromThatDayOn < 1 || m_numberOfDays < 1 ? 0 : (rewardsFromThatDayOn - 1) / m_numberOfDays + 1;
}

void DailyCollectibleProgression::SetAwardedCurrentDayReward(std::string_view rewardId) {
    constexpr auto completed = PlayerStats::StatNames::DailyCollectiblesCompleted_Total;
    m_awardedCurrentDayReward = true;
    if (!ShouldAwardCheatReward()) {
        ++m_totalNonCheatRewardsReceived;
        // The trusted date fits the number of rewards. So the days that began on an untrusted clock were real.
        if (TimeValidated()) m_offlineRewardedDays = 0;
    }
    PlayerStats::IncreaseStat(completed, 1);
    GameAnalyticsCollector::DailyCollectibleCompleteEvent(
        m_currentDayIndex, rewardId, m_eventUniqueID, m_eventName, PlayerStats::GetStat(completed),
        m_totalNonCheatRewardsReceived, TimesDayHasBeenRewarded(0), AnalyticsReason());
    Changed();
}

void DailyCollectibleProgression::NoteReward(const DailyCollectibleReward& reward) {
    const StoreEntry* entry = reward.IsCardsReward() ? nullptr : reward.GetRewardStoreEntry();
    m_rewardShopID = entry ? entry->m_identifier : "";
    m_rewardCardsCharacter = reward.CardsRewardCharacterID();
    m_rewardQuantity = reward.GetQuantity();
}

std::shared_ptr<DailyCollectibleReward> DailyCollectibleProgression::NotedReward() const {
    if (m_rewardQuantity < 1) return nullptr;
    const auto reward = std::make_shared<DailyCollectibleReward>();
    if (m_rewardCardsCharacter.empty()) reward->InitialiseShopReward(m_rewardShopID, m_rewardQuantity);
    else reward->InitialiseCharacterCardReward(m_rewardCardsCharacter, m_rewardQuantity);
    return reward;
}

void DailyCollectibleProgression::ResetRewardCollectionStatus() {
    m_awardedCurrentDayReward = false;
    Changed();
}

bool DailyCollectibleProgression::AdvanceRewardScheduleDay() {
    if (TimeValidated()) m_offlineRewardedDays = std::max(m_offlineRewardedDays - 1, 0);
    else if (m_cheatRewardDayThreshold >= 0) ++m_offlineRewardedDays;

    const bool beginsAnew = m_currentDayIndex >= m_numberOfDays - 1;
    m_currentDayIndex = beginsAnew ? 0 : m_currentDayIndex + 1;
    Changed();
    return beginsAnew;
}

// True if the player seems to have changed the clock to get rewards early. The player then gets a special reward for
// cheaters in place of the normal reward.
bool DailyCollectibleProgression::ShouldAwardCheatReward() const {
    if (m_cheatRewardDayThreshold < 0) return false;
    if (!TimeValidated()) return m_offlineRewardedDays >= m_cheatRewardDayThreshold;
    const DateTime now = GetLocalTime(),
                   start = TimeValidation::Believable(m_eventStartTime, now.AddDays(1), DateTime());
    return now.Date() < start.AddDays(m_totalNonCheatRewardsReceived - 1.0).Date();
}

void DailyCollectibleProgression::ResetDayStartTime() {
    m_currentDayStartTimeLocal = GetLocalTime();
    Changed();
}

// Corrects the start of the current day if the clock has been set back.
void DailyCollectibleProgression::EnsureValidDayStartTime() {
    // Replace the start time only if it is more than 12 hours in the future. A smaller difference may come from a new
    // time zone.
    if (GetLocalTime() < m_currentDayStartTimeLocal.AddDays(-0.5)) m_currentDayStartTimeLocal = GetLocalTime();
}

void DailyCollectibleProgression::OnBeforeWriting() {
    m_localDayStartTimeString = TimeUtils::DateTimeToString(m_currentDayStartTimeLocal);
    m_eventStartTimeString = TimeUtils::DateTimeToString(m_eventStartTime);
}

void DailyCollectibleProgression::OnAfterReading() {
    constexpr int mostDays = 100'000; // upper limit, because a damaged save may hold any number
    for (int* days : {&m_currentDayIndex, &m_totalNonCheatRewardsReceived, &m_offlineRewardedDays})
        *days = std::clamp(*days, 0, mostDays);
    m_currentDayStartTimeLocal = TimeUtils::DateTimeFromString(m_localDayStartTimeString).value_or(GetLocalTime());
    // If the time can't be read, use the earliest date: a later date could make honest rewards look like cheating.
    m_eventStartTime = TimeUtils::DateTimeFromString(m_eventStartTimeString).value_or(DateTime::Min());
    EnsureValidDayStartTime();
}
