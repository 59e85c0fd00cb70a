#include "progress/missions/MissionSystem.h"
#include "common/AppModes.h"
#include "common/bundles/AssetManager.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "core/logging/QVOutput.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "progress/liveevents/EventManager.h"
#include "progress/liveevents/effects/EventEffectContentSet.h"
#include "progress/missions/MissionSystemDataSO.h"
#include "progress/stats/PlayerStats.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/platform/notifications/LocalNotificationManager.h"

namespace {

const LogCategory<MissionSystem> logCategory;
using Stat = PlayerStats::StatNames;
using Notifications = LocalNotificationManager;
constexpr auto cooldownEnded = Notifications::LocalNotificationType::MissionCooldownEnded;

constexpr std::string_view completedCountKey = "MissionCompletedCount";

DateTime Now() { return TimeValidation::GetCurrentTimeUtc(); }
TimeSpan TimeUntil(DateTime end) { return std::max(end - Now(), TimeSpan()); }

void ReportEnd(const Mission& mission, const MissionSlotProgression& progression, bool skipped) {
    const auto [set, list, index] = progression.GetAnalyticsData();
    GameAnalyticsCollector::MissionCompleteEvent(mission.Specification().DisplayName(), set, list, index, skipped);
}

void ReportCollection(const Mission& mission, const MissionSlotProgression& progression) {
    int xpGain = 0;
    std::vector<std::pair<std::string_view, int>> resources;
    for (const Reward& reward : mission.GetRewards()) {
        if (reward.Type() == Reward::Prize::Xp) xpGain = reward.Amount();
        else if (resources.size() < 2) resources.emplace_back(NameOf(reward.Type()), reward.Amount());
        else QVOutput::LogError("Mission Reward Analytics only supports two rewards and XP.");
    }
    resources.resize(2);
    const auto [set, list, index] = progression.GetAnalyticsData();
    GameAnalyticsCollector::MissionCollectEvent(mission.Specification().DisplayName(), set, list, index, xpGain,
                                                resources[0].first, resources[0].second, resources[1].first,
                                                resources[1].second);

    const int runs = PlayerStats::GetStat(Stat::NumberOfRuns_Total);
    if (runs == 2) GameAnalyticsCollector::FtueEvent("Mission collected after second run", "880", "Behaviour");
    if (runs == 3) GameAnalyticsCollector::FtueEvent("Mission collected after third run", "890", "Behaviour");
}
}

MissionSystem::MissionSystem() {
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&MissionSystem::Initialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Update, Bind<&MissionSystem::OnUpdate>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&MissionSystem::Shutdown>(this));
}

void MissionSystem::Initialise() {
    m_missionSystemDataSO =
        AssetManager::Instance()->LoadAsset<MissionSystemDataSO>("MissionSystemDataSO", MissionBundleName);
    for (int slot = 0; slot < m_missionSystemDataSO->SlotCount(); ++slot) m_missionSlots.emplace_back(slot);

    LoadEvent::RegisterInterest(this, &MissionSystem::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &MissionSystem::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &MissionSystem::Event_GameDataUpdated);
    EventDispatch::RegisterInterest("OnContentSetLoaded", this, &MissionSystem::Event_OnContentSetLoaded);
}

void MissionSystem::Shutdown() {
    LoadEvent::UnregisterInterest(this);
    EventDispatch::UnregisterAllInterest(this);
    for (MissionSlot& slot : m_missionSlots) slot.Cleanup();
    m_missionSlots.clear();
    m_missionSystemDataSO = {};
}

void MissionSystem::OnUpdate() {
    if (!Initialised() || !AppModes::InMenu()) return;
    for (int slot = 0; slot < GetSlotCount(); ++slot)
        if (!GetMission(slot)) TryCreateNewMission(slot, /*force=*/false);
    if (!TimeValidation::TrustedTime()) return;
    LimitCooldowns();
    m_allowance.UpdateRefreshTime(m_gameDataMissions);
}

Ref<Mission> MissionSystem::GetMission(int slotIndex) const {
    return IsSlotIndexValid(slotIndex) ? m_missionSlots[slotIndex].GetMission() : nullptr;
}

const MissionSlotProgression* MissionSystem::GetProgression(int slotIndex) const {
    return IsSlotIndexValid(slotIndex) ? &m_missionSlots[slotIndex].Progression() : nullptr;
}

bool MissionSystem::SlotReadyForNewMission(int slotIndex) const {
    const Ref<Mission> mission = GetMission(slotIndex);
    return IsSlotIndexValid(slotIndex) && (!mission || mission->IsMissionComplete());
}

std::vector<Ref<Mission>> MissionSystem::GetPendingCollection(int slotIndex) const {
    std::vector<Ref<Mission>> pending;
    if (IsSlotIndexValid(slotIndex))
        for (const auto& mission : m_missionSlots[slotIndex].PendingCollection()) pending.push_back(mission.get());
    return pending;
}

Ref<Mission> MissionSystem::GetMissionForCollection(int slotIndex) const {
    return IsSlotIndexValid(slotIndex) ? m_missionSlots[slotIndex].GetMissionForCollection() : nullptr;
}

Ref<Mission> MissionSystem::GetMostRecentlyCompletedMission(int slotIndex) const {
    return IsSlotIndexValid(slotIndex) ? m_missionSlots[slotIndex].GetMostRecentlyCompletedMission() : nullptr;
}

int MissionSystem::GetCompletedMissionCount() const {
    int count = 0;
    for (const MissionSlot& slot : m_missionSlots) count += slot.GetPendingCollectionCount();
    return count;
}

bool MissionSystem::MissionCollectionCapReached(int slotIndex) const {
    return m_gameDataInitialised && IsSlotIndexValid(slotIndex) &&
           m_missionSlots[slotIndex].GetPendingCollectionCount() >= m_gameDataMissions.maxPendingCollection;
}

bool MissionSystem::CanUseMissionSpecification(const MissionSpecification& specification) const {
    if (m_takeoverEventActive && !specification.Common().validDuringTakeover) return false;
    return std::ranges::all_of(m_missionSlots,
                               [&](const MissionSlot& slot) { return slot.CanUseMissionSpecification(specification); });
}

bool MissionSystem::TryCreateNewMission(int slotIndex, bool force) {
    if (!IsSlotIndexValid(slotIndex)) return false;
    MissionSlot& slot = m_missionSlots[slotIndex];
    MissionSlotProgression& progression = slot.Progression();
    slot.FinishMission();
    if (MissionCollectionCapReached(slotIndex)) return false;

    const bool limited = !force && m_missionSystemDataSO->GetSet(progression.missionSetType).hasCooldown;
    const bool usesAllowance = limited && !m_allowance.IsSpent();
    if (limited && !usesAllowance && !WaitOutCooldown(progression)) return false;
    const MissionSpecification* specification = FindUsableSpecification(slot);
    if (!specification) return false;

    if (usesAllowance) m_allowance.TakeOne();
    slot.StartMission(*specification, Bind<&MissionSystem::OnMissionComplete>(this));
    progression.missionCooldownEndUTC = {};
    const auto [set, list, index] = progression.GetAnalyticsData();
    GameAnalyticsCollector::NewMissionEvent(specification->DisplayName(), set, list, index);
    PropertyStore::SaveDelayed();
    return true;
}

// Starts the slot's cooldown if it isn't running yet. Returns true once it is over.
bool MissionSystem::WaitOutCooldown(MissionSlotProgression& progression) {
    if (!TimeValidation::TrustedTime()) return false;
    DateTime& end = progression.missionCooldownEndUTC;
    if (!end.IsSet()) {
        end = Now().AddMinutes(m_gameDataMissions.cooldownDurationMinutes);
        ProcessManager::GetSystem<Notifications>()->RequestClientDataNotification(
            cooldownEnded, end, DateTime::Min(), Notifications::ExistingNotificationReplacement::IfExistingIsLater);
        PropertyStore::SaveDelayed();
    }
    return end <= Now() && end <= m_allowance.NextRefillUtc();
}

// Returns the slot's first mission that can be used now, and moves the slot on to it. Returns null if there is none.
const MissionSpecification* MissionSystem::FindUsableSpecification(MissionSlot& slot) {
    const MissionSystemDataSO& data = *m_missionSystemDataSO;
    MissionSlotProgression& progression = slot.Progression();
    int bound = 0;
    for (int set = int(progression.missionSetType); set <= int(MissionSet::Type::Infinite); ++set)
        bound += data.GetSet(MissionSet::Type(set)).GetNumberOfMissionsInList();

    for (int tried = 0; tried < bound - 1; ++tried) {
        const MissionSpecification* candidate = data.FindSpecification(
            data.GetSet(progression.missionSetType)
                .GetMissionSpecificationIdentifier(progression.slotIndex, progression.missionIndex));
        if (candidate && CanUseMissionSpecification(*candidate)) return candidate;
        progression.AdvanceProgress(data);
    }
    if (slot.NoteFailure())
        QVOutput::LogError("MissionSystem::CreateNewMission() Unable to find valid mission specification, broke out "
                           "after {0} iterations.",
                           bound);
    return nullptr;
}

bool MissionSystem::AdvanceAndCreateMission(int slotIndex, bool force) {
    if (!IsSlotIndexValid(slotIndex)) return false;
    if (!force && (MissionCollectionCapReached(slotIndex) || !SlotReadyForNewMission(slotIndex))) return false;
    m_missionSlots[slotIndex].Progression().AdvanceProgress(*m_missionSystemDataSO);
    PropertyStore::SaveDelayed();
    return TryCreateNewMission(slotIndex, force);
}

void MissionSystem::OnMissionComplete(Mission& mission) {
    ConditionalLog("{} is complete", mission.Specification().DisplayName());
    ++m_completedCount;
    const auto slot = std::ranges::find(m_missionSlots, Ref(mission), &MissionSlot::GetMission);
    if (slot == m_missionSlots.end()) return;
    ReportEnd(mission, slot->Progression(), /*skipped=*/false);
    GameAnalyticsCollector::FtueEvent("First mission complete", "830", "Behaviour", 0, /*useRaceID=*/true);
    AppsFlyerAnalyticsCollector::AfAchievementUnlockedEvent(mission.Specification().DisplayName(), "NONE");
    PlayerStats::IncreaseStat(Stat::MissionsCompleted_Total, 1);
    PlayerStats::IncreaseStat(Stat::GreaterMissionCompleted_NotUsed, 1);
    slot->FinishMission();
}

// Removes the mission before it gives the rewards, so that no save can contain both.
void MissionSystem::CollectMission(int slotIndex) {
    if (!IsSlotIndexValid(slotIndex)) return;
    const std::unique_ptr<Mission> mission = m_missionSlots[slotIndex].TakeFromPendingCollection();
    if (!mission) return;
    ReportCollection(*mission, m_missionSlots[slotIndex].Progression());
    for (const Reward& reward : mission->GetRewards())
        reward.Grant(StoreReason::MissionReward, RewardReason::MissionsSetComplete, StorePurchases::ShowDialog::No);
    AdvanceAndCreateMission(slotIndex, /*force=*/false);
    PropertyStore::SaveDelayed();
}

void MissionSystem::ReplaceMission(int slotIndex, DateTime timeOfReplaceUTC) {
    const Ref<Mission> mission = GetMission(slotIndex);
    if (!mission) return;
    MissionSlotProgression& progression = m_missionSlots[slotIndex].Progression();
    ReportEnd(*mission, progression, /*skipped=*/true);
    AdvanceAndCreateMission(slotIndex, /*force=*/true);
    progression.replaceCooldownEndUTC = timeOfReplaceUTC.AddMinutes(m_gameDataMissions.replacementCooldownMinutes);
    PlayerStats::IncreaseStat(Stat::MissionsReplaced_Total, 1);
}

void MissionSystem::SkipCooldown(int slotIndex, DateTime timeOfSkipUTC) {
    if (!IsSlotIndexValid(slotIndex)) return;
    TryCreateNewMission(slotIndex, /*force=*/true);
    m_missionSlots[slotIndex].Progression().skipCooldownEndUTC =
        timeOfSkipUTC.AddMinutes(m_gameDataMissions.skipWaitCooldownMinutes);
    ProcessManager::GetSystem<Notifications>()->RemoveNotification(cooldownEnded);
}

TimeSpan MissionSystem::GetTimeUntilNewMission(int slotIndex) const {
    const MissionSlotProgression* slot = GetProgression(slotIndex);
    return slot ? TimeUntil(std::min(slot->missionCooldownEndUTC, m_allowance.NextRefillUtc())) : TimeSpan();
}

TimeSpan MissionSystem::GetTimeUntilCanReplaceMission(int slotIndex) const {
    const MissionSlotProgression* slot = GetProgression(slotIndex);
    return slot ? TimeUntil(slot->replaceCooldownEndUTC) : TimeSpan();
}

TimeSpan MissionSystem::GetTimeUntilCanSkipMissionCooldown(int slotIndex) const {
    const MissionSlotProgression* slot = GetProgression(slotIndex);
    return slot ? TimeUntil(slot->skipCooldownEndUTC) : TimeSpan();
}

bool MissionSystem::CanReplaceMission(int slotIndex) const {
    return IsSlotIndexValid(slotIndex) && TimeValidation::TrustedTime() &&
           GetTimeUntilCanReplaceMission(slotIndex) == TimeSpan();
}

bool MissionSystem::CanSkipMissionCooldown(int slotIndex) const {
    return IsSlotIndexValid(slotIndex) && TimeValidation::TrustedTime() &&
           GetTimeUntilCanSkipMissionCooldown(slotIndex) == TimeSpan();
}

VisualContentLoader::RequestedVisualData MissionSystem::GetRewardVisualData(const Reward& reward) const {
    if (reward.Type() != Reward::Prize::Cards)
        return {.storeEntryRequest =
                    StoreContent::GetStoreEntryNoAsserts(m_missionSystemDataSO->GetRewardStoreEntryID(reward.Type())),
                .scaleMultiplier = ResourceRewardScale};
    return {.visualType = VisualContentLoader::VisualTypes::CharacterCard,
            .cardRequest = {{.characterID = reward.Character(),
                             .cardType = CharacterCardUISystem::CardType::Stacked,
                             .quantity = reward.Amount()}},
            .scaleMultiplier = CardRewardScale};
}

// Shortens cooldowns that are longer than the tuning data allows. They are too long if the clock was wrong when they
// began.
void MissionSystem::LimitCooldowns() {
    const auto limit = [now = Now()](DateTime& end, float minutes) {
        end = TimeValidation::Believable(end, now.AddMinutes(minutes));
    };
    for (MissionSlot& slot : m_missionSlots) {
        limit(slot.Progression().missionCooldownEndUTC, m_gameDataMissions.cooldownDurationMinutes);
        limit(slot.Progression().replaceCooldownEndUTC, m_gameDataMissions.replacementCooldownMinutes);
        limit(slot.Progression().skipCooldownEndUTC, m_gameDataMissions.skipWaitCooldownMinutes);
    }
}

void MissionSystem::Event_OnContentSetLoaded() {
    if (!AppModes::InMenu()) return;
    const auto effects = EventManager::GetEffectsOfType<EventEffectContentSet>();
    if (effects.size() > 1) QVOutput::LogError("More than one EventEffectContentSet is active. This is not supported.");
    m_takeoverEventActive = effects.size() == 1 && effects.front()->IsTakeoverContentSet();
    if (!m_takeoverEventActive) return;
    for (int slot = 0; slot < GetSlotCount(); ++slot) {
        const Ref<Mission> mission = GetMission(slot);
        if (mission && !mission->Specification().Common().validDuringTakeover)
            TryCreateNewMission(slot, /*force=*/true);
    }
}

void MissionSystem::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_propertyStoreLoaded = true;
    if (Initialised()) LoadData(properties);
}

// Loads the missions when the tuning data arrives for the first time. Later updates don't load them again, because
// progress that isn't saved yet would be lost.
void MissionSystem::Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type) {
    if (type != GameData::GameDataTypes::Server) return;
    const bool wasInitialised = Initialised();
    m_gameDataInitialised = true;
    m_gameDataMissions = gameData.Missions();
    if (Initialised() && !wasInitialised) LoadData(PropertyStore::GetActiveProperties());
}

void MissionSystem::LoadData(const ActiveProperties& properties) {
    m_completedCount = properties.GetInt(completedCountKey);
    m_allowance.Load(properties, m_gameDataMissions);
    for (MissionSlot& slot : m_missionSlots)
        slot.Load(properties, *m_missionSystemDataSO, Bind<&MissionSystem::OnMissionComplete>(this));
}

void MissionSystem::Event_OnGameDataSaveRequest() {
    if (!Initialised()) return;
    PropertyStore::Store(completedCountKey, m_completedCount);
    m_allowance.Save();
    for (const MissionSlot& slot : m_missionSlots) slot.Save();
}
