#include "services/social/OfflineLeaderboard.h"
#include "common/events/EventDispatch.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"

REGISTER_TYPE(OfflineLeaderboard);

namespace {

std::string PropertyOf(int place) { return fmt::format("offline_highscore_{}", place); }

}

void OfflineLeaderboard::OnStart() {
    LoadEvent::RegisterInterest(this, &OfflineLeaderboard::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("PostLeaderboardScore", this, &OfflineLeaderboard::Event_PostLeaderboardScore,
                                    EventDispatch::Priority::Highest);
}

void OfflineLeaderboard::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_highScores.clear();
    for (int place = 0; place < m_scoreCount; ++place)
        if (const std::int64_t score = properties.GetLong(PropertyOf(place)); score > 0) m_highScores.push_back(score);
}

void OfflineLeaderboard::Event_PostLeaderboardScore(Leaderboards::Types, std::int64_t score) {
    if (!PropertyStore::IsSaveGameLoaded()) return;
    m_highScores.push_back(score);
    std::ranges::sort(m_highScores, std::greater());
    m_highScores.resize(std::min(HighScoreCount(), m_scoreCount));
    for (int place = 0; place < HighScoreCount(); ++place) PropertyStore::Store(PropertyOf(place), m_highScores[place]);
}
