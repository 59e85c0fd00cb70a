#pragma once
#include "core/systems/ISystem.h"
#include "services/social/SocialPlatformApi.h"
#include "spare/services/social/library/Achievement.h"

namespace Quovell {

// Creates an Achievement for each achievement that the platform knows, and loads the player's progress. This game
// doesn't register this system.
class AchievementsManager : public PlainSystem {
public:
    AchievementsManager();

    const std::map<std::string, Achievement>& Achievements() const { return m_achievements; }
    // Starts tracking an achievement. Does nothing if nobody is signed in or the achievement is already complete.
    void AddBehaviour(const std::string& platformID, int target, FastAction<>& evaluateOn, Achievement::Tracker tracker,
                      int prerequisiteTarget = 0);

    FastAction<> OnPlatformSyncComplete;

private:
    void Initialise();
    void Shutdown() { m_achievements.clear(); }
    void OnDescriptionsLoaded(std::span<const SocialAchievementDescription> descriptions);
    void OnAchievementsLoaded(std::span<const SocialAchievement> records);

    std::map<std::string, Achievement> m_achievements; // by platform id
};

}
