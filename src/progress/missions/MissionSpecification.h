#pragma once
#include "common/localisation/Strings.h"
#include "engine/graphics/assets/Sprite.h"
#include "progress/missions/MissionAdjustments.h"
#include "progress/rewards/Reward.h"

// The data that all missions of one kind share. For example, all missions to collect rings are of one kind.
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
    Ref<MissionAmountModifierDataSO> amountModifier;  // may be null
    Ref<MissionRequirementDataSO> missionRequirement; // may be null

    DESCRIBE(MissionSpecificationCommon, void, identifier, statType, titleIdentifier, icon, rewards,
             validDuringTakeover, amountModifier, missionRequirement)
};

// One mission that the player can get: a kind and an amount. Owned by the MissionSystemDataSO.
class MissionSpecification {
public:
    void Initialise(const MissionSpecificationCommon& commonData) { m_commonData = &commonData; }

    const std::string& GetIdentifier() const { return m_identifier; } // used in mission lists and saves
    const std::string& DisplayName() const { return m_displayName.empty() ? m_identifier : m_displayName; }
    const MissionSpecificationCommon& Common() const { return *m_commonData; }
    bool IsSameKind(const MissionSpecification& other) const {
        return Common().identifier == other.Common().identifier;
    }

    int GetTargetAmount() const; // may depend on the player's level
    std::span<const Reward> GetRewards() const { return m_useRewardOverrides ? m_rewardOverrides : Common().rewards; }
    bool CanProgress(StatListener::Payload report) const;

private:
    std::string m_identifier, m_displayName;
    int m_requiredAmount = 0;
    bool m_useRewardOverrides = false;
    std::vector<Reward> m_rewardOverrides;

    const MissionSpecificationCommon* m_commonData = nullptr;

    DESCRIBE(MissionSpecification, void, m_identifier, m_displayName, m_requiredAmount, m_useRewardOverrides,
             m_rewardOverrides)
};

struct MissionSpecificationContainer {
    MissionSpecificationCommon missionSpecificationCommon;
    std::vector<MissionSpecification> missionSpecifications;

    DESCRIBE(MissionSpecificationContainer, void, missionSpecificationCommon, missionSpecifications)
};
