#pragma once

#include <vector>

#include "core/Engine.h"
#include "services/social/Leaderboards.h"

// The rivals of a player who has no friends' scores to beat: for the leaderboard, and for the names passed in a run.
class LeaderboardDummyDataSO : public Asset {
public:
    // Their names are text ids.
    const std::vector<Leaderboards::Entry>& DefaultOfflineEntries() const { return defaultOfflineEntries; }
    // In the player's language, with him among them once he has a score; the best first.
    std::vector<Leaderboards::Entry> GenerateProcessedEntries() const;

private:
    std::vector<Leaderboards::Entry> defaultOfflineEntries; // authored

    DESCRIBE(LeaderboardDummyDataSO, Asset, defaultOfflineEntries)
};
