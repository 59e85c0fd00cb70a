#pragma once
#include "progress/stats/StatListener.h"

class MissionAmountModifierDataSO : public Asset {
public:
    virtual int CalculateModifiedAmount(int baseAmount) const = 0;

    DESCRIBE(MissionAmountModifierDataSO, Asset)
};

// Multiplies a mission's target amount by the player's level.
class LevelMissionAmountModifierDataSO : public MissionAmountModifierDataSO {
public:
    int CalculateModifiedAmount(int baseAmount) const override;

    DESCRIBE(LevelMissionAmountModifierDataSO, MissionAmountModifierDataSO)
};

// Decides which reports from the StatListener count towards a mission.
class MissionRequirementDataSO : public Asset {
public:
    virtual bool RequirementMet(StatListener::Payload report) const = 0;

    DESCRIBE(MissionRequirementDataSO, Asset)
};

// Makes a mission count only some kinds of enemies, obstacles or items, such as mines or magnets.
class KindMissionRequirementDataSO : public MissionRequirementDataSO {
public:
    bool RequirementMet(StatListener::Payload report) const override;

private:
    TrackEntityKind m_requirement = TrackEntityKind::Invalid;

    DESCRIBE(KindMissionRequirementDataSO, MissionRequirementDataSO, m_requirement)
};
