#pragma once

#include "core/systems/MonoSingleton.h"
#include "services/social/Leaderboards.h"
#include <vector>

class ActiveProperties;

// Keeps the scores of the player's best runs in the save. Lives in the global scene.
class OfflineLeaderboard : public MonoSingleton<OfflineLeaderboard> {
public:
    int HighScoreCount() const { return int(m_highScores.size()); }
    const std::vector<std::int64_t>& HighScores() const { return m_highScores; } // best score first

protected:
    void OnStart() override;

private:
    void Event_PostLeaderboardScore(Leaderboards::Types leaderboard, std::int64_t score);
    void Event_OnGameDataLoaded(const ActiveProperties& properties);

    int m_scoreCount = 5; // number of best scores to keep

    std::vector<std::int64_t> m_highScores;

    DESCRIBE(OfflineLeaderboard, MonoSingleton<OfflineLeaderboard>, m_scoreCount)
};
