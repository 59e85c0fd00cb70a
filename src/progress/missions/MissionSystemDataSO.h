#pragma once
#include "progress/missions/MissionSet.h"
#include "progress/missions/MissionSpecification.h"

// All missions of the game, and the order in which the slots get them. The one asset of its bundle.
class MissionSystemDataSO : public Asset {
public:
    int SlotCount() const { return m_slotCount; }
    const MissionSet& GetSet(MissionSet::Type type) const { return m_missionSets[int(type)]; }
    std::span<const MissionSpecificationContainer> GetMissionSpecificationContainers() const {
        return m_missionSpecificationContainers;
    }
    const MissionSpecification* FindSpecification(std::string_view identifier) const; // may be none
    // The store's entry whose picture stands for a prize; empty for cards.
    std::string_view GetRewardStoreEntryID(Reward::Prize prize) const;

protected:
    void OnCreate() override;

private:
    // Authored
    int m_slotCount = 2;
    std::array<MissionSet, 3> m_missionSets; // by type
    std::vector<MissionSpecificationContainer> m_missionSpecificationContainers;
    std::array<std::string, 4> m_rewardStoreEntries; // by prize

    std::map<std::string_view, const MissionSpecification*> m_missionSpecifications; // by identifier

    DESCRIBE(MissionSystemDataSO, Asset, m_slotCount, m_missionSets, m_missionSpecificationContainers,
             m_rewardStoreEntries)
};
