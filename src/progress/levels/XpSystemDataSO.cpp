#include "progress/levels/XpSystemDataSO.h"

REGISTER_TYPE(XpSystemDataSO);

void XpSystemDataSO::OnCreate() {
    int sum = 0;
    for (const XpLevelMetaData& level : m_xpLevelMetaDatas) {
        m_thresholds.push_back(sum);
        sum += level.xpToNextLevel;
    }
}

int XpSystemDataSO::GetAbsoluteThreshold(int level) const {
    return m_thresholds.empty() ? 0 : m_thresholds[std::clamp(level, 1, NumLevels()) - 1];
}

const XpSystemDataSO::XpLevelMetaData* XpSystemDataSO::GetMetaDataForXpLevel(int level) const {
    return level >= 1 && level <= NumLevels() ? &m_xpLevelMetaDatas[level - 1] : nullptr;
}

int XpSystemDataSO::GetUpgradeXPReward(int level) const {
    return level >= 0 && level < std::ssize(m_upgradeXPRewards) ? m_upgradeXPRewards[level] : 0;
}
