#pragma once
#include "services/social/Achievements.h"

// Replaces the amounts that achievements need on some platforms. Lives on the same object as the AchievementTracker.
class AchievementValuesOverride : public Component {
public:
    FLAG_ENUMERATION(Platform, none = 0, iOS = 1, Windows = 2, Google = 4, Amazon = 8, OtherStore = 16)

    std::optional<int> GetNewNeededValue(Achievements::Types id, Platform platforms) const;

private:
    struct Entry {
        Achievements::Types achievementID{};
        Platform platform = Platform::none;
        int newNeededValue = 0;

        DESCRIBE(Entry, void, achievementID, platform, newNeededValue)
    };

    std::vector<Entry> m_achievements;

    DESCRIBE(AchievementValuesOverride, Component, m_achievements)
};
