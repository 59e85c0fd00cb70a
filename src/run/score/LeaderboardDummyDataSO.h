#pragma once

#include "core/Engine.h"
#include "services/social/Leaderboards.h"
#include <vector>

// Invented rivals for the leaderboard of a player without friends.
class LeaderboardDummyDataSO : public Asset {
public:
    // The user names in these entries are IDs of translated texts.
    const std::vector<Leaderboards::Entry>& DefaultOfflineEntries() const { return defaultOfflineEntries; }
    // Returns the invented rivals and the player, best score first, with names in the player's language. The player is
    // missing until there is a score.
    std::vector<Leaderboards::Entry> GenerateProcessedEntries() const;

private:
    std::vector<Leaderboards::Entry> defaultOfflineEntries;

    DESCRIBE(LeaderboardDummyDataSO, Asset, defaultOfflineEntries)
};
