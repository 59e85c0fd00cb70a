#include "progress/missions/MissionSpecification.h"
#include "progress/tutorial/TutorialProgress.h"

int MissionSpecification::GetTargetAmount() const {
    const Ref<MissionAmountModifierDataSO> modifier = Common().amountModifier;
    return modifier ? modifier->CalculateModifiedAmount(m_requiredAmount) : m_requiredAmount;
}

bool MissionSpecification::CanProgress(StatListener::Payload report) const {
    return !TutorialProgress::IsTrackTutorialEnabled() && Common().CanProgress(report);
}
