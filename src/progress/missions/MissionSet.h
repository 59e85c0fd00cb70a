#pragma once
#include "core/Engine.h"

// The missions of one slot, in the order in which they are handed out.
struct MissionList {
    std::vector<std::string> missionIdentifiers;

    DESCRIBE(MissionList, void, missionIdentifiers)
};

// One stage of the player's way through the missions: a list for each slot, all of one length.
struct MissionSet {
    ENUMERATION(Type, Beginner, Regular, Infinite) // the last repeats for ever

    int GetNumberOfMissionsInList() const;
    int GetNumberOfMissions() const { return int(missionLists.size()) * GetNumberOfMissionsInList(); }
    // Empty where there is none.
    std::string_view GetMissionSpecificationIdentifier(int slotIndex, int missionIndex) const;

    bool hasCooldown = false; // its missions use the day's allowance
    std::vector<MissionList> missionLists;

    DESCRIBE(MissionSet, void, hasCooldown, missionLists)
};
