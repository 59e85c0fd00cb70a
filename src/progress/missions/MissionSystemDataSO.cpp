#include "progress/missions/MissionSystemDataSO.h"
#include "core/logging/QVOutput.h"

REGISTER_TYPE(MissionSystemDataSO);

void MissionSystemDataSO::OnCreate() {
    for (MissionSpecificationContainer& container : m_missionSpecificationContainers)
        for (MissionSpecification& specification : container.missionSpecifications) {
            specification.Initialise(container.missionSpecificationCommon);
            if (!m_missionSpecifications.emplace(specification.GetIdentifier(), &specification).second)
                QVOutput::LogError("There are two missions named {}.", specification.GetIdentifier());
        }
}

const MissionSpecification* MissionSystemDataSO::FindSpecification(std::string_view identifier) const {
    const auto found = m_missionSpecifications.find(identifier);
    return found == m_missionSpecifications.end() ? nullptr : found->second;
}

std::string_view MissionSystemDataSO::GetRewardStoreEntryID(Reward::Prize prize) const {
    return std::size_t(prize) < m_rewardStoreEntries.size() ? m_rewardStoreEntries[int(prize)] : std::string_view();
}
