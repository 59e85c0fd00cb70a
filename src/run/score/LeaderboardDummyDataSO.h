#pragma once

#include <vector>

#include "core/Engine.h"
#include "services/social/Leaderboards.h"

// The rivals of a player who has no friends' scores to beat: for the leaderboard, and for the names passed in a run.
// Near the top of the board they answer a player who has left them behind: after some days, one of them improves to
// just ahead of the player. Their new scores are saved.
class LeaderboardDummyDataSO : public Asset {
public:
    // Their names are text ids.
    const std::vector<Leaderboards::Entry>& DefaultOfflineEntries() const { return defaultOfflineEntries; }
    // In the player's language, with him among them once he has a score; the best first.
    std::vector<Leaderboards::Entry> GenerateProcessedEntries() const;

private:
    using Board = std::vector<Leaderboards::Entry>;

    Board Rivals() const;
    void AnswerIfDue(Board& rivals) const; // sorted, the best first

    // Authored
    Board defaultOfflineEntries;
    int m_daysUntilAnswer = 0; // 0: never

    DESCRIBE(LeaderboardDummyDataSO, Asset, defaultOfflineEntries, m_daysUntilAnswer)
};
