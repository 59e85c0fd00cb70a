#include "menus/scores/MenuLeaderboard.h"

#include "common/events/EventDispatch.h"
#include "menus/scores/HighScorePopulator.h"

REGISTER_TYPE(MenuLeaderboard);

void MenuLeaderboard::OnCreate() {
    MenuRoot::OnCreate();
    EventDispatch::RegisterInterest("PostLeaderboardScore", this, &MenuLeaderboard::Event_PostLeaderboardScore);
}

void MenuLeaderboard::Action_ShowAchievements() { EventDispatch::GenerateEvent("RequestAchievementDisplay"); }

// Also while the page is hidden, for the player's rank is one of his statistics.
void MenuLeaderboard::Event_PostLeaderboardScore(Leaderboards::Types, std::int64_t) {
    m_highScorePopulator->PopulateHighScoreEntries();
}
