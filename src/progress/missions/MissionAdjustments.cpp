#include "progress/missions/MissionAdjustments.h"
#include "progress/levels/XpSystem.h"

REGISTER_TYPE(MissionAmountModifierDataSO);
REGISTER_TYPE(LevelMissionAmountModifierDataSO);
REGISTER_TYPE(MissionRequirementDataSO);
REGISTER_TYPE(KindMissionRequirementDataSO);

int LevelMissionAmountModifierDataSO::CalculateModifiedAmount(int baseAmount) const {
    return baseAmount * XpSystem::GetCurrentLevel();
}

bool KindMissionRequirementDataSO::RequirementMet(StatListener::Payload report) const {
    for (const StatListener::StatData& datum : report)
        if (const auto* kind = std::get_if<TrackEntityKind>(&datum)) return (*kind & m_requirement) == *kind;
    return false;
}
