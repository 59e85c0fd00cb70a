#pragma once
#include "services/social/Leaderboards.h"

// Loads leaderboards from the device's game services while a player is signed in, keeps their rows, and sends the rows
// to the leaderboard's page. Owned by the class Community.
class LeaderboardPopulator : public Tracked {
public:
    using Entries = std::vector<Leaderboards::Entry>;

    LeaderboardPopulator();

    // The leaderboard rows that were loaded most recently, if any. The leaderboard shows them while the device is
    // offline.
    static std::optional<Entries>& cachedEntries() { return Shared<Cache>().entries; }
    void ClearLeaderboardCache() { m_cachedLeaderboards.clear(); }

private:
    struct Cache {
        std::optional<Entries> entries;
    };
    struct CachedLeaderboard : Tracked {
        std::string m_boardID;
        Leaderboards::Types m_type{};
        std::unique_ptr<SocialLeaderboard> m_leaderboard;
        std::vector<SocialUserProfile> m_profiles; // m_profiles[i] belongs to m_leaderboard->scores[i]
        // one row per score, and a last row for the player, which is empty if the player is already listed
        Entries m_entries;
        bool m_processed = false; // true once m_entries contains the requested rows
        // A player's id, and the best score that was reported for that player.
        std::pair<std::string, std::int64_t> m_reportedBest;
    };

    static void CacheLeaderboardRequest(Ref<CachedLeaderboard> board);
    static void LoadProfiles(Ref<CachedLeaderboard> board);
    static void StoreLeaderboardEntries(CachedLeaderboard& board);
    static void ReportBestIfHigher(CachedLeaderboard& board);

    void Event_CacheLeaderboard(const Leaderboards::Request& request);
    void Event_RequestLeaderboard(std::string_view boardID);

    std::map<std::string, CachedLeaderboard, std::less<>> m_cachedLeaderboards;
};
