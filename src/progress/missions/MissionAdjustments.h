#pragma once
#include "progress/stats/StatListener.h"

// The small assets that adjust a kind of mission: modifiers scale its target, requirements say which reports count.

class MissionAmountModifierDataSO : public Asset {
public:
    virtual int CalculateModifiedAmount(int baseAmount) const = 0;

    DESCRIBE(MissionAmountModifierDataSO, Asset)
};

// Times the player's level.
class LevelMissionAmountModifierDataSO : public MissionAmountModifierDataSO {
public:
    int CalculateModifiedAmount(int baseAmount) const override;

    DESCRIBE(LevelMissionAmountModifierDataSO, MissionAmountModifierDataSO)
};

class MissionRequirementDataSO : public Asset {
public:
    virtual bool RequirementMet(StatListener::Payload report) const = 0;

    DESCRIBE(MissionRequirementDataSO, Asset)
};

// The report names a kind of thing on the track, and that is nothing but one of these.
class KindMissionRequirementDataSO : public MissionRequirementDataSO {
public:
    bool RequirementMet(StatListener::Payload report) const override;

private:
    TrackEntityKind m_requirement = TrackEntityKind::Invalid;

    DESCRIBE(KindMissionRequirementDataSO, MissionRequirementDataSO, m_requirement)
};
