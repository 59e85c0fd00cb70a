#pragma once
#include "progress/missions/MissionSet.h"
#include "progress/missions/MissionSpecification.h"

// All missions of the game, and the order in which the slots get them. The only asset in its bundle.
class MissionSystemDataSO : public Asset {
public:
    int SlotCount() const { return m_slotCount; }
    const MissionSet& GetSet(MissionSet::Type type) const { return m_missionSets[int(type)]; }
    std::span<const MissionSpecificationContainer> GetMissionSpecificationContainers() const {
        return m_missionSpecificationContainers;
    }
    const MissionSpecification* FindSpecification(std::string_view identifier) const; // may be null
    // Returns the store entry whose picture the game shows for this kind of prize. Empty for cards.
    std::string_view GetRewardStoreEntryID(Reward::Prize prize) const;

protected:
    void OnCreate() override;

private:
    int m_slotCount = 2;
    std::array<MissionSet, 3> m_missionSets; // indexed by MissionSet::Type
    std::vector<MissionSpecificationContainer> m_missionSpecificationContainers;
    std::array<std::string, 4> m_rewardStoreEntries; // indexed by Reward::Prize

    std::map<std::string_view, const MissionSpecification*> m_missionSpecifications;

    DESCRIBE(MissionSystemDataSO, Asset, m_slotCount, m_missionSets, m_missionSpecificationContainers,
             m_rewardStoreEntries)
};
