#pragma once
#include "engine/text/Date.h"
#include "progress/missions/MissionSet.h"

class ActiveProperties;
class MissionSystemDataSO;

// Where a slot stands in its lists of missions, and when its three waits end. A time that is not set means no wait.
struct MissionSlotProgression {
    struct MissionSlotProgressionAnalytics {
        std::string_view missionSet, missionList;
        int missionIndex; // from 1
    };

    void AdvanceProgress(const MissionSystemDataSO& data);
    MissionSlotProgressionAnalytics GetAnalyticsData() const {
        return {NameOf(missionSetType), slotIndex == 0 ? "A" : "B", missionIndex + 1};
    }

    void LoadProgress(const ActiveProperties& properties);
    void SaveProgress() const;

    int slotIndex = 0;
    MissionSet::Type missionSetType = MissionSet::Type::Beginner;
    int missionIndex = 0; // of the mission that the slot holds, or had last
    DateTime missionCooldownEndUTC, replaceCooldownEndUTC, skipCooldownEndUTC;
};

// A time that a save keeps as ticks; not set if it is missing or no time.
DateTime LoadUtcTicks(const ActiveProperties& properties, std::string_view name);
