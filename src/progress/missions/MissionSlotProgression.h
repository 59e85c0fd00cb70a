#pragma once
#include "engine/text/Date.h"
#include "progress/missions/MissionSet.h"

class ActiveProperties;
class MissionSystemDataSO;

// How far a MissionSlot has got in its list of missions, and when the slot's cooldowns end.
struct MissionSlotProgression {
    struct MissionSlotProgressionAnalytics {
        std::string_view missionSet, missionList;
        int missionIndex; // 1 for the first mission of the list
    };

    void AdvanceProgress(const MissionSystemDataSO& data);
    MissionSlotProgressionAnalytics GetAnalyticsData() const {
        return {NameOf(missionSetType), slotIndex == 0 ? "A" : "B", missionIndex + 1};
    }

    void LoadProgress(const ActiveProperties& properties);
    void SaveProgress() const;

    int slotIndex = 0;
    MissionSet::Type missionSetType = MissionSet::Type::Beginner;
    int missionIndex = 0; // index in the mission list; the search for the slot's next mission starts here
    // A DateTime without a value means that there is no cooldown.
    DateTime missionCooldownEndUTC, replaceCooldownEndUTC, skipCooldownEndUTC;
};

// Reads a time that is saved as ticks. Returns a DateTime without a value if the time is missing or invalid.
DateTime LoadUtcTicks(const ActiveProperties& properties, std::string_view name);
