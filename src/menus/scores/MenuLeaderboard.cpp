#include "menus/scores/MenuLeaderboard.h"
#include "common/events/EventDispatch.h"
#include "menus/scores/HighScorePopulator.h"

REGISTER_TYPE(MenuLeaderboard);

void MenuLeaderboard::OnCreate() {
    MenuRoot::OnCreate();
    EventDispatch::RegisterInterest("PostLeaderboardScore", this, &MenuLeaderboard::Event_PostLeaderboardScore);
}

void MenuLeaderboard::Action_ShowAchievements() { EventDispatch::GenerateEvent("RequestAchievementDisplay"); }

// Updates the list even while the page is hidden, because this also updates the player's rank in PlayerStats.
void MenuLeaderboard::Event_PostLeaderboardScore(Leaderboards::Types, std::int64_t) {
    m_highScorePopulator->PopulateHighScoreEntries();
}
