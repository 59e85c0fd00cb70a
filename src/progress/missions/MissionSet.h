#pragma once
#include "core/Engine.h"

// The missions of one slot, in the order in which the player gets them.
struct MissionList {
    std::vector<std::string> missionIdentifiers;

    DESCRIBE(MissionList, void, missionIdentifiers)
};

// The missions of one stage of the player's progress, in several lists of the same length. From each list, the player
// gets one mission at a time.
struct MissionSet {
    ENUMERATION(Type, Beginner, Regular, Infinite) // an Infinite set starts again after its last mission

    int GetNumberOfMissionsInList() const;
    int GetNumberOfMissions() const { return int(missionLists.size()) * GetNumberOfMissionsInList(); }
    // Returns an empty text if there is no such mission.
    std::string_view GetMissionSpecificationIdentifier(int slotIndex, int missionIndex) const;

    bool hasCooldown = false; // if true, each new mission must wait for a cooldown, except the first few each day
    std::vector<MissionList> missionLists;

    DESCRIBE(MissionSet, void, hasCooldown, missionLists)
};
