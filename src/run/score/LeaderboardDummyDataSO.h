#pragma once

#include <vector>

#include "core/Engine.h"
#include "services/social/Leaderboards.h"

// Invented rivals for the leaderboard of a player without friends. From time to time, a beaten rival gets a better
// score than the player.
class LeaderboardDummyDataSO : public Asset {
public:
    // The user names in these entries are IDs of translated texts.
    const std::vector<Leaderboards::Entry>& DefaultOfflineEntries() const { return defaultOfflineEntries; }
    // Returns the invented rivals and the player, best score first, with names in the player's language. The player is
    // missing until there is a score.
    std::vector<Leaderboards::Entry> GenerateProcessedEntries() const;

private:
    using Board = std::vector<Leaderboards::Entry>;

    Board Rivals() const;
    // From time to time, gives a beaten rival a score just above the player's. `rivals` must be sorted, best score
    // first.
    void AnswerIfDue(Board& rivals) const;

    // The names and starting scores of the invented rivals. Set in the content files.
    Board defaultOfflineEntries;
    int m_daysUntilAnswer = 0; // days until a beaten rival gets a better score; 0 means never

    DESCRIBE(LeaderboardDummyDataSO, Asset, defaultOfflineEntries, m_daysUntilAnswer)
};
