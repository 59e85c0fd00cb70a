#pragma once
#include "core/logging/ConditionalOutput.h"
#include "core/systems/ProcessManager.h"
#include "progress/missions/MissionAllowance.h"
#include "progress/missions/MissionSlot.h"
#include "progress/store/pictures/VisualContentLoader.h"
#include "services/tuning/GameData.h"

class MissionSystemDataSO;
class Reward;

// Sets the player tasks and pays for them. It fills empty slots while the game is in the menu, keeps completed missions
// until they are collected, and allows so many new ones a day before each must be waited for. A system of the
// application. For a slot that does not exist, questions answer none, 0 or false, and actions do nothing.
class MissionSystem : public PlainSystem, public IConditionalLogger {
public:
    static constexpr std::string_view MissionBundleName = "mission";
    static constexpr std::string_view ReplaceMissionStoreIdentifier = "swap_mission";
    static constexpr std::string_view SkipWaitStoreIdentifier = "skip_mission_cooldown";
    static constexpr float CardRewardScale = 0.8f, ResourceRewardScale = 1.1f;

    MissionSystem();
    static MissionSystem& Instance() { return *ProcessManager::GetSystem<MissionSystem>(); }
    // Both the save and the tuning are there.
    bool Initialised() const { return m_gameDataInitialised && m_propertyStoreLoaded; }

    int GetSlotCount() const { return int(m_missionSlots.size()); }
    bool IsSlotIndexValid(int slotIndex) const { return slotIndex >= 0 && slotIndex < GetSlotCount(); }
    Ref<Mission> GetMission(int slotIndex) const;
    const MissionSlotProgression* GetProgression(int slotIndex) const;
    bool SlotReadyForNewMission(int slotIndex) const;
    bool KeepCardsOnScreen() const { return m_gameDataInitialised && m_gameDataMissions.keepMissionCardsOnScreen; }

    // Completed missions that wait for collection: all of a slot, the oldest first; its oldest; its newest.
    std::vector<Ref<Mission>> GetPendingCollection(int slotIndex) const;
    Ref<Mission> GetMissionForCollection(int slotIndex) const;
    Ref<Mission> GetMostRecentlyCompletedMission(int slotIndex) const;
    int GetCompletedMissionCount() const; // over all slots
    bool IsAnyMissionComplete() const { return GetCompletedMissionCount() > 0; }
    bool MissionCollectionCapReached(int slotIndex) const;
    int GetTotalCompletedMissionCount() const { return m_completedCount; } // ever
    // Pays the oldest, and goes on to the slot's next mission.
    void CollectMission(int slotIndex);

    bool CanUseMissionSpecification(const MissionSpecification& specification) const;
    // `force` neither waits nor uses the day's allowance, and drops a mission that is under way.
    bool TryCreateNewMission(int slotIndex, bool force);
    bool AdvanceAndCreateMission(int slotIndex, bool force);
    TimeSpan GetTimeUntilNewMission(int slotIndex) const;

    // What a video pays for. The times are those at which it was asked for.
    void ReplaceMission(int slotIndex, DateTime timeOfReplaceUTC);
    TimeSpan GetTimeUntilCanReplaceMission(int slotIndex) const;
    bool CanReplaceMission(int slotIndex) const;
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
