#include "progress/stats/AchievementValuesOverride.h"

REGISTER_TYPE(AchievementValuesOverride);

std::optional<int> AchievementValuesOverride::GetNewNeededValue(Achievements::Types id, Platform platforms) const {
    for (const Entry& entry : m_achievements)
        if (entry.achievementID == id && HasFlag(entry.platform, platforms)) return entry.newNeededValue;
    return {};
}
