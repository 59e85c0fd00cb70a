#pragma once
#include "engine/text/PooledText.h"
#include "progress/missions/Mission.h"
#include "progress/missions/MissionSlotProgression.h"

// One of the player's places for a mission. Holds the current mission, and completed missions until they are collected.
// Owned by the MissionSystem.
class MissionSlot {
public:
    explicit MissionSlot(int slotIndex) { m_progression.slotIndex = slotIndex; }

    MissionSlotProgression& Progression() { return m_progression; }
    const MissionSlotProgression& Progression() const { return m_progression; }

    Ref<Mission> GetMission() const { return m_mission.get(); }
    void StartMission(const MissionSpecification& specification, Mission::CompletionCallback onComplete);
    // Removes the current mission from the slot. A completed mission moves to PendingCollection, until the player
    // collects its reward.
    void FinishMission();
    void Cleanup();

    std::span<const std::unique_ptr<Mission>> PendingCollection() const { return m_pendingCollection; }
    int GetPendingCollectionCount() const { return int(m_pendingCollection.size()); }
    Ref<Mission> GetMissionForCollection() const;
    Ref<Mission> GetMostRecentlyCompletedMission() const;
    std::unique_ptr<Mission> TakeFromPendingCollection(); // the oldest, or null

    // False if the slot would get two missions of one kind in a row. After a completed mission, the same kind with a
    // higher target is allowed.
    bool CanUseMissionSpecification(const MissionSpecification& specification) const;
    // Notes that no mission can be found for the slot. Returns false if that was noted before, so that the caller logs
    // the error only once.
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
    PooledList<std::unique_ptr<Mission>> m_pendingCollection; // oldest first
    bool m_foundNoMission = false;
};
