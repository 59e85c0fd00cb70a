#pragma once
#include "core/logging/ConditionalOutput.h"
#include "core/systems/ProcessManager.h"
#include "progress/missions/MissionAllowance.h"
#include "progress/missions/MissionSlot.h"
#include "progress/store/pictures/VisualContentLoader.h"
#include "services/tuning/GameData.h"

class MissionSystemDataSO;
class Reward;

// Gives the player missions and pays their rewards. Application-wide system.
//
// With an invalid slot index, getters return null, 0 or false, and other functions do nothing.
class MissionSystem : public PlainSystem, public IConditionalLogger {
public:
    static constexpr std::string_view MissionBundleName = "mission";
    static constexpr std::string_view ReplaceMissionStoreIdentifier = "swap_mission";
    static constexpr std::string_view SkipWaitStoreIdentifier = "skip_mission_cooldown";
    static constexpr float CardRewardScale = 0.8f, ResourceRewardScale = 1.1f;

    MissionSystem();
    static MissionSystem& Instance() { return *ProcessManager::GetSystem<MissionSystem>(); }
    // True once the save and the tuning data are loaded.
    bool Initialised() const { return m_gameDataInitialised && m_propertyStoreLoaded; }

    int GetSlotCount() const { return int(m_missionSlots.size()); }
    bool IsSlotIndexValid(int slotIndex) const { return slotIndex >= 0 && slotIndex < GetSlotCount(); }
    Ref<Mission> GetMission(int slotIndex) const;
    const MissionSlotProgression* GetProgression(int slotIndex) const;
    bool SlotReadyForNewMission(int slotIndex) const;
    bool KeepCardsOnScreen() const { return m_gameDataInitialised && m_gameDataMissions.keepMissionCardsOnScreen; }

    // Returns the slot's completed missions that the player hasn't collected yet, oldest first.
    std::vector<Ref<Mission>> GetPendingCollection(int slotIndex) const;
    // Returns the oldest mission of GetPendingCollection.
    Ref<Mission> GetMissionForCollection(int slotIndex) const;
    // Returns the newest mission of GetPendingCollection.
    Ref<Mission> GetMostRecentlyCompletedMission(int slotIndex) const;
    int GetCompletedMissionCount() const; // completed but not collected yet, in all slots
    bool IsAnyMissionComplete() const { return GetCompletedMissionCount() > 0; }
    bool MissionCollectionCapReached(int slotIndex) const;
    int GetTotalCompletedMissionCount() const { return m_completedCount; }
    // Gives the player the rewards of the slot's oldest completed mission. Then starts the slot's next mission.
    void CollectMission(int slotIndex);

    bool CanUseMissionSpecification(const MissionSpecification& specification) const;
    // Replaces the slot's mission with a new one. `force` ignores the cooldown and the daily allowance.
    bool TryCreateNewMission(int slotIndex, bool force);
    // Moves the slot on to its next mission. Without `force`, does nothing while the slot has an unfinished mission or
    // too many uncollected ones.
    bool AdvanceAndCreateMission(int slotIndex, bool force);
    TimeSpan GetTimeUntilNewMission(int slotIndex) const;

    // Replaces the slot's mission after the player has watched an advert. `timeOfReplaceUTC` is when the player pressed
    // the button for the advert.
    void ReplaceMission(int slotIndex, DateTime timeOfReplaceUTC);
    TimeSpan GetTimeUntilCanReplaceMission(int slotIndex) const;
    bool CanReplaceMission(int slotIndex) const;
    // Starts the slot's next mission without a cooldown, after the player has watched an advert. `timeOfSkipUTC` is
    // when the player pressed the button for the advert.
    void SkipCooldown(int slotIndex, DateTime timeOfSkipUTC);
    TimeSpan GetTimeUntilCanSkipMissionCooldown(int slotIndex) const;
    bool CanSkipMissionCooldown(int slotIndex) const;

    VisualContentLoader::RequestedVisualData GetRewardVisualData(const Reward& reward) const;

private:
    void Initialise();
    void Shutdown();
    void OnUpdate();

    bool WaitOutCooldown(MissionSlotProgression& progression);
    const MissionSpecification* FindUsableSpecification(MissionSlot& slot);
    void OnMissionComplete(Mission& mission);

    void LimitCooldowns();

    void LoadData(const ActiveProperties& properties);
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type);
    void Event_OnGameDataSaveRequest();
    void Event_OnContentSetLoaded();

    Ref<MissionSystemDataSO> m_missionSystemDataSO;
    GameData_Missions m_gameDataMissions;
    std::vector<MissionSlot> m_missionSlots;
    MissionAllowance m_allowance;
    int m_completedCount = 0;

    bool m_gameDataInitialised = false, m_propertyStoreLoaded = false, m_takeoverEventActive = false;
};
