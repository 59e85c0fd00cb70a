#pragma once
#include "engine/text/PooledText.h"
#include "progress/missions/Mission.h"
#include "progress/missions/MissionSlotProgression.h"

// One of the player's places for a mission: the mission under way, those that wait to be collected, and how far the
// slot has come. It saves itself under keys that end with its index. The MissionSystem owns it.
class MissionSlot {
public:
    explicit MissionSlot(int slotIndex) { m_progression.slotIndex = slotIndex; }

    MissionSlotProgression& Progression() { return m_progression; }
    const MissionSlotProgression& Progression() const { return m_progression; }

    Ref<Mission> GetMission() const { return m_mission.get(); }
    void StartMission(const MissionSpecification& specification, Mission::CompletionCallback onComplete);
    // Empties the slot: a complete mission waits for collection, any other is dropped.
    void FinishMission();
    void Cleanup();

    std::span<const std::unique_ptr<Mission>> PendingCollection() const { return m_pendingCollection; }
    int GetPendingCollectionCount() const { return int(m_pendingCollection.size()); }
    Ref<Mission> GetMissionForCollection() const;
    Ref<Mission> GetMostRecentlyCompletedMission() const;
    std::unique_ptr<Mission> TakeFromPendingCollection(); // the oldest, if there is any

    // Not the kind that it holds, nor a repeat of what it has just completed.
    bool CanUseMissionSpecification(const MissionSpecification& specification) const;
    // True for the first failure in a row to find it a mission.
    bool NoteFailure() { return !std::exchange(m_foundNoMission, true); }

    void Load(const ActiveProperties& properties, const MissionSystemDataSO& data,
              Mission::CompletionCallback onComplete);
    void Save() const;

private:
    PooledText Key(std::string_view name) const { return FormatPooled("{}_{}", name, m_progression.slotIndex); }
    void LoadMissionData(const ActiveProperties& properties, const MissionSystemDataSO& data,
                         Mission::CompletionCallback onComplete);
    void LoadPendingCollection(const ActiveProperties& properties, const MissionSystemDataSO& data);
    void SaveMissionData() const;
    void SavePendingCollection() const;

    MissionSlotProgression m_progression;
    std::unique_ptr<Mission> m_mission;
    PooledList<std::unique_ptr<Mission>> m_pendingCollection; // the oldest first
    bool m_foundNoMission = false;
};
