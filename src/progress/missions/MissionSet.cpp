#include "progress/missions/MissionSet.h"

int MissionSet::GetNumberOfMissionsInList() const {
    return missionLists.empty() ? 0 : int(missionLists.front().missionIdentifiers.size());
}

std::string_view MissionSet::GetMissionSpecificationIdentifier(int slotIndex, int missionIndex) const {
    if (std::size_t(slotIndex) >= missionLists.size()) return {};
    const std::vector<std::string>& list = missionLists[slotIndex].missionIdentifiers;
    return std::size_t(missionIndex) < list.size() ? list[missionIndex] : std::string_view();
}
