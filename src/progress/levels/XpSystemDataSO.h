#pragma once
#include "core/Engine.h"

// The table of levels: how much experience each level takes, and the prize for reaching it.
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
    // Returns the total experience at which a level begins.
    int GetAbsoluteThreshold(int level) const;
    const XpLevelMetaData* GetMetaDataForXpLevel(int level) const; // null for a level that isn't in the table
    int GetUpgradeXPReward(int level) const;

protected:
    void OnCreate() override;

private:
    std::vector<XpLevelMetaData> m_xpLevelMetaDatas; // the first entry is level 1
    std::vector<int> m_upgradeXPRewards;             // not used: the tuning data sets the XP for upgrades

    std::vector<int> m_thresholds;

    DESCRIBE(XpSystemDataSO, Asset, m_xpLevelMetaDatas, m_upgradeXPRewards)
};
