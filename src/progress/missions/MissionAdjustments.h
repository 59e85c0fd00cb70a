#pragma once
#include "common/localisation/Strings.h"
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
    virtual Strings GetTitleIdentifier() const = 0;
    virtual const std::string& GetIdentifier() const = 0;

    DESCRIBE(MissionRequirementDataSO, Asset)
};

// Makes a mission count only some kinds of enemies, obstacles or items, such as mines or magnets.
class KindMissionRequirementDataSO : public MissionRequirementDataSO {
public:
    bool RequirementMet(StatListener::Payload report) const override;
    Strings GetTitleIdentifier() const override { return m_titleIdentifier; }
    const std::string& GetIdentifier() const override { return m_identifier; }

private:
    TrackEntityKind m_requirement = TrackEntityKind::Invalid;
    std::string m_identifier;
    Strings m_titleIdentifier = Strings::NONE;

    DESCRIBE(KindMissionRequirementDataSO, MissionRequirementDataSO, m_requirement, m_identifier, m_titleIdentifier)
};
