#include "progress/collectables/DailyCollectibleSystem.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "progress/collectables/DailyCollectibleProgression.h"
#include "progress/collectables/DailyCollectibleReward.h"
#include "progress/rewards/RewardAnnouncement.h"
#include "progress/zones/PresentZone.h"
#include "services/analytics/GameAnalyticsCollector.h"

DailyCollectibleSystem::DailyCollectibleSystem() {
    using Quovell::SystemAction;
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&DailyCollectibleSystem::Initialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&DailyCollectibleSystem::Shutdown>(this));
}

void DailyCollectibleSystem::Initialise() {
    using Self = DailyCollectibleSystem;
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnGameFinished", &Self::ResetForRunEnd);
    listen("RunCancelled", &Self::ResetForRunEnd);
    listen("TrackReloadStarted", &Self::ResetForRunEnd);
    listen("OnApplicationFocus", &Self::Event_OnApplicationFocus);
    listen("MainMenuActive", &Self::Event_MainMenuActive);
}

void DailyCollectibleSystem::Shutdown() { EventDispatch::UnregisterAllInterest(this); }

// True only in the menus, when there is a track already: during a run, the track must stay.
bool DailyCollectibleSystem::CanRebuildTrack() {
    return PresentZone::IsLaid() && AppModes::IsAvailable() && !AppModes::InGame() && !AppModes::ResettingForGame() &&
           AppModes::GetMode() != AppMode::PauseMenu;
}

void DailyCollectibleSystem::AttemptTrackRebuild() {
    if (CanRebuildTrack()) EventDispatch::GenerateEvent("ResetTrackState");
}

std::optional<DailyCollectibleData> DailyCollectibleSystem::DataFrom(IDailyCollectibleDataAdapter& adapter) {
    DailyCollectibleData data;
    if (!adapter.FillData(data) || !data.progression) return {};
    return data;
}

void DailyCollectibleSystem::HandleDailyCollectibleDataAcquire(Ref<IDailyCollectibleDataAdapter> adapter,
                                                               bool loadedFromSave) {
    if (m_dataCleanupPending) m_waitingEvent = {adapter, loadedFromSave};
    else if (m_currentData)
        QVOutput::LogError("Initialising the DailyCollectibleSystem with new data when data already exists!");
    else if (Acquire(*adapter, loadedFromSave)) AttemptTrackRebuild();
}

bool DailyCollectibleSystem::Acquire(IDailyCollectibleDataAdapter& adapter, bool loadedFromSave) {
    m_currentData = DataFrom(adapter);
    if (!m_currentData) return false;
    if (loadedFromSave) HandleDailyProgression();
    m_onItemsChanged();
    return true;
}

void DailyCollectibleSystem::HandleDailyCollectibleDataUpdate(IDailyCollectibleDataAdapter& adapter) {
    if (m_dataCleanupPending) return; // the new data is read later, after the old event's data has been removed
    m_newData = DataFrom(adapter);
    if (!m_newData || !CanRebuildTrack()) return;
    TransitionToUpdatedData();
    AttemptTrackRebuild();
}

void DailyCollectibleSystem::TransitionToUpdatedData() {
    m_currentData = std::exchange(m_newData, {});
    m_onItemsChanged();
    HandleDailyProgression();
}

void DailyCollectibleSystem::HandleDataDestroy() {
    m_waitingEvent = {};
    if (m_currentData && !CanRebuildTrack()) {
        m_dataCleanupPending = true;
        return;
    }
    HandleDataCleanup();
    AttemptTrackRebuild();
}

void DailyCollectibleSystem::HandleDataCleanup() {
    m_currentData = m_newData = std::nullopt;
    m_onItemsChanged();
    m_dataCleanupPending = false;
    if (const WaitingEvent next = std::exchange(m_waitingEvent, {}); next.adapter)
        Acquire(*next.adapter, next.loadedFromSave);
}

void DailyCollectibleSystem::ResetForRunEnd() {
    if (m_dataCleanupPending) HandleDataCleanup();
    else if (m_newData) TransitionToUpdatedData();
    else HandleDailyProgression();
}

// Starts the live event's next day if the date has changed, but only in the menus. During a run, the player would lose
// the items found so far. During the results, the track can't be rebuilt yet.
void DailyCollectibleSystem::Event_OnApplicationFocus(bool gained) {
    if (gained && CanRebuildTrack() && HandleDailyProgression()) AttemptTrackRebuild();
}

// Takes in what has changed since the end of the run, while the track could not be rebuilt.
void DailyCollectibleSystem::Event_MainMenuActive() {
    if (!IsTrackOutdated()) return;
    ResetForRunEnd();
    AttemptTrackRebuild();
}

bool DailyCollectibleSystem::IsNextDayDue() const {
    if (!m_currentData || m_dataCleanupPending || m_newData) return false;
    if (IsRewardDue()) return false; // the next day begins only after the reward has been given
    const DailyCollectibleProgression& progression = *m_currentData->progression;
    return progression.GetLocalTime().Date() > progression.CurrentDayStartTimeLocal().Date();
}

bool DailyCollectibleSystem::HandleDailyProgression() {
    if (m_currentData) m_currentData->progression->EnsureValidDayStartTime();
    if (!IsNextDayDue()) return false;

    DailyCollectibleProgression& progression = *m_currentData->progression;
    if (progression.IsDayComplete() && progression.HasAwardedCurrentDayAward() && !progression.ShouldAwardCheatReward())
        progression.AdvanceRewardScheduleDay();
    progression.ResetDayStartTime();
    progression.ResetCollectionProgress();
    progression.ResetRewardCollectionStatus();
    return true;
}

void DailyCollectibleSystem::ItemPickedUp(std::string_view identifier) {
    if (m_currentData && !IsBlank(identifier))
        GameAnalyticsCollector::DailyCollectiblePickedUpEvent(m_currentData->progression->EventID(), identifier);
}

std::span<const DailyCollectibleItemData> DailyCollectibleSystem::GetTrackItemData() const {
    if (!m_currentData || !m_currentData->assetData) return {};
    return m_currentData->assetData->trackItems;
}

bool DailyCollectibleSystem::HasBeenCollected(int index) const {
    return m_currentData && m_currentData->progression->HasBeenCollected(index);
}

bool DailyCollectibleSystem::CurrentDayComplete() const {
    return m_currentData && m_currentData->progression->IsDayComplete();
}

bool DailyCollectibleSystem::IsRewardDue() const { return m_currentData && m_currentData->progression->IsRewardDue(); }

DailyCollectibleSystem::Reward DailyCollectibleSystem::GetReward() const {
    return m_currentData ? RewardOf(*m_currentData) : nullptr;
}

DailyCollectibleSystem::Reward DailyCollectibleSystem::RewardOf(const DailyCollectibleData& data) {
    if (data.progression->ShouldAwardCheatReward()) return data.eventParams.offlineCheatReward;
    const auto& rewards = data.eventParams.dailyRewards;
    const int day = data.progression->CurrentDayIndex();
    return day >= 0 && day < std::ssize(rewards) ? rewards[day] : nullptr;
}

Ref<Object> DailyCollectibleSystem::GetRewardFlowPrefab() const {
    return m_currentData && m_currentData->assetData ? m_currentData->assetData->rewardFlowPrefab : nullptr;
}

void DailyCollectibleSystem::CollectDailyReward() {
    if (m_currentData) Pay(*m_currentData);
}

void DailyCollectibleSystem::Pay(const DailyCollectibleData& data) {
    if (!data.progression->IsRewardDue()) return;
    const Reward reward = RewardOf(data);
    const auto progression = data.progression;
    if (reward) reward->Award(progression->AnalyticsReason());
    progression->SetAwardedCurrentDayReward(reward ? reward->RewardShopID() : "");
}

void DailyCollectibleSystem::PayAtHome(IDailyCollectibleDataAdapter& adapter) {
    const auto data = DataFrom(adapter);
    if (!data || !data->progression->IsRewardDue()) return;
    const Reward reward = RewardOf(*data);
    const StoreEntry* entry = reward ? reward->GetRewardStoreEntry() : nullptr;
    const int quantity = reward ? reward->GetQuantity() : 0;
    Pay(*data);
    if (entry && !reward->IsCardsReward()) // for cards, Pay has already shown a dialog
        RewardAnnouncement::Display(RewardReason::DailyCollectibleComplete, *entry, quantity,
                                    RewardDialogType::SimpleReward, data->progression->AnalyticsReason());
    if (HandleDailyProgression()) AttemptTrackRebuild();
}

std::span<const DailyCollectibleSystem::Reward> DailyCollectibleSystem::GetAllRewards() const {
    if (!m_currentData) return {};
    return m_currentData->eventParams.dailyRewards;
}

int DailyCollectibleSystem::RewardedScheduleDays() const {
    return m_currentData ? m_currentData->progression->NumberRewardedScheduleDays() : 0;
}

int DailyCollectibleSystem::TimesAwardedForDay(int day) const {
    return m_currentData ? m_currentData->progression->TimesDayHasBeenRewarded(day) : 0;
}

bool DailyCollectibleSystem::AwardsCardsForCharacter(std::string_view characterID) const {
    return std::ranges::any_of(GetAllRewards(), [&](const Reward& reward) {
        return reward && reward->IsCardsReward() && reward->CardsRewardCharacterID() == characterID;
    });
}
