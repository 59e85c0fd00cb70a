#pragma once
#include "common/localisation/Strings.h"
#include "engine/graphics/assets/Sprite.h"
#include "progress/missions/MissionAdjustments.h"
#include "progress/rewards/Reward.h"

// What all missions of one kind share. The slots never hold two of a kind at once.
struct MissionSpecificationCommon {
    bool CanProgress(StatListener::Payload report) const {
        return !missionRequirement || missionRequirement->RequirementMet(report);
    }

    std::string identifier;
    StatListener::StatType statType = StatListener::StatType::Invalid;
    Strings titleIdentifier = Strings::NONE;
    Ref<Sprite> icon;
    std::vector<Reward> rewards;
    bool validDuringTakeover = true;
    Ref<MissionAmountModifierDataSO> amountModifier;  // may be none
    Ref<MissionRequirementDataSO> missionRequirement; // may be none

    DESCRIBE(MissionSpecificationCommon, void, identifier, statType, titleIdentifier, icon, rewards,
             validDuringTakeover, amountModifier, missionRequirement)
};

// One mission as it is authored: a kind and an amount. The MissionSystemDataSO owns it.
class MissionSpecification {
public:
    void Initialise(const MissionSpecificationCommon& commonData) { m_commonData = &commonData; }

    const std::string& GetIdentifier() const { return m_identifier; } // as lists and saves name it
    const std::string& DisplayName() const { return m_displayName.empty() ? m_identifier : m_displayName; }
    const MissionSpecificationCommon& Common() const { return *m_commonData; }
    bool IsSameKind(const MissionSpecification& other) const {
        return Common().identifier == other.Common().identifier;
    }

    int GetTargetAmount() const; // of a mission that would start now
    std::span<const Reward> GetRewards() const { return m_useRewardOverrides ? m_rewardOverrides : Common().rewards; }
    bool CanProgress(StatListener::Payload report) const;

private:
    // Authored
    std::string m_identifier, m_displayName;
    int m_requiredAmount = 0;
    bool m_useRewardOverrides = false;
    std::vector<Reward> m_rewardOverrides;

    const MissionSpecificationCommon* m_commonData = nullptr;

    DESCRIBE(MissionSpecification, void, m_identifier, m_displayName, m_requiredAmount, m_useRewardOverrides,
             m_rewardOverrides)
};

// A kind with all its missions.
struct MissionSpecificationContainer {
    MissionSpecificationCommon missionSpecificationCommon;
    std::vector<MissionSpecification> missionSpecifications;

    DESCRIBE(MissionSpecificationContainer, void, missionSpecificationCommon, missionSpecifications)
};
