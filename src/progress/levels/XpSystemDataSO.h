#pragma once
#include "core/Engine.h"

// The table of levels: how much experience each takes, and what it pays when it is reached.
class XpSystemDataSO : public Asset {
public:
    ENUMERATION(RewardType, Rings, Prismors)
    struct XpLevelMetaData {
        int xpToNextLevel = 0;
        RewardType rewardType = RewardType::Rings;
        int rewardAmount = 20000;

        DESCRIBE(XpLevelMetaData, void, xpToNextLevel, rewardType, rewardAmount)
    };

    int NumLevels() const { return int(m_xpLevelMetaDatas.size()); }
    int GetLevelFromXP(int xp) const { return int(std::ranges::upper_bound(m_thresholds, xp) - m_thresholds.begin()); }
    // The experience at which a level begins.
    int GetAbsoluteThreshold(int level) const;
    const XpLevelMetaData* GetMetaDataForXpLevel(int level) const; // none beyond the table
    int GetUpgradeXPReward(int level) const;

protected:
    void OnCreate() override;

private:
    // Authored
    std::vector<XpLevelMetaData> m_xpLevelMetaDatas; // from level 1
    std::vector<int> m_upgradeXPRewards;             // empty: what an upgrade of a power-up brings is in the tuning

    std::vector<int> m_thresholds;

    DESCRIBE(XpSystemDataSO, Asset, m_xpLevelMetaDatas, m_upgradeXPRewards)
};
