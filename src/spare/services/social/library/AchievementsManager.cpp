/*
 * Builds the set of achievements from the platform in two steps and lets other code attach
 * tracking to them. Initialise requests the descriptions, which create the Achievement objects;
 * then the player's records fill in their progress. OnPlatformSyncComplete is raised after the
 * records are applied, or at once if nobody is signed in. AddBehaviour depends on both steps, so
 * call it after that event.
 */
#include "spare/services/social/library/AchievementsManager.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"

namespace Quovell {

AchievementsManager::AchievementsManager() {
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&AchievementsManager::Initialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&AchievementsManager::Shutdown>(this));
}

void AchievementsManager::Initialise() {
    if (!SocialPlatformApi::Active().localUser().authenticated) return OnPlatformSyncComplete.Invoke();
    SocialPlatformApi::Active().LoadAchievementDescriptions(Bind<&AchievementsManager::OnDescriptionsLoaded>(this));
}

void AchievementsManager::OnDescriptionsLoaded(std::span<const SocialAchievementDescription> descriptions) {
    // try_emplace keeps the existing achievement if an id occurs twice. It also builds the object
    // in place in its map node, whose address stays the same; AddBehaviour needs this, because it
    // subscribes a pointer to the achievement.
    for (const SocialAchievementDescription& description : descriptions)
        if (!description.id.empty()) m_achievements.try_emplace(description.id, description.id);
    if (m_achievements.empty()) return QVOutput::LogError("Failed to load achievements from the platform.");
    SocialPlatformApi::Active().LoadAchievements(Bind<&AchievementsManager::OnAchievementsLoaded>(this));
}

void AchievementsManager::OnAchievementsLoaded(std::span<const SocialAchievement> records) {
    // Records update achievements but don't create them. One with an unknown id is logged, and one
    // with an empty id is skipped silently.
    for (const SocialAchievement& record : records) {
        if (const auto found = m_achievements.find(record.id); found != m_achievements.end())
            found->second.SyncPlatformValues(record.percentCompleted, record.completed);
        else if (!record.id.empty())
            QVOutput::LogError("Achievement {} was retrieved by LoadAchievements (all with progress) but was not "
                               "retrieved by LoadAchievementDescriptions (all).",
                               record.id);
    }
    OnPlatformSyncComplete.Invoke();
}

void AchievementsManager::AddBehaviour(const std::string& platformID, int target, FastAction<>& evaluateOn,
                                       Achievement::Tracker tracker, int prerequisiteTarget) {
    // Returns before the lookup, because Initialise loads nothing while signed out and each id
    // would be logged as missing.
    if (!SocialPlatformApi::Active().localUser().authenticated) return;
    const auto found = m_achievements.find(platformID);
    if (found == m_achievements.end())
        return QVOutput::LogError("Achievement with ID {} not retrieved from the platform.", platformID);
    if (!found->second.ReportedComplete())
        found->second.AddBehaviour(target, evaluateOn, std::move(tracker), prerequisiteTarget);
}

}
