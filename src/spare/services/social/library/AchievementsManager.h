#pragma once
#include "core/systems/ISystem.h"
#include "services/social/SocialPlatformApi.h"
#include "spare/services/social/library/Achievement.h"

namespace Quovell {

// Makes an Achievement for each that the platform describes, with the progress that the platform has. A system for the
// games that want it.
class AchievementsManager : public PlainSystem {
public:
    AchievementsManager();

    const std::map<std::string, Achievement>& Achievements() const { return m_achievements; }
    // Only for a player who is signed in, and not for what he has completed.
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
