#pragma once
#include "services/social/Leaderboards.h"

// Loads boards from the platform, keeps their rows and hands them out, while a player is signed in. The Community owns
// it.
class LeaderboardPopulator : public Tracked {
public:
    using Entries = std::vector<Leaderboards::Entry>;

    LeaderboardPopulator();

    // The last that the platform delivered, for when there is no connection.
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
        std::vector<SocialUserProfile> m_profiles;           // in the order of the scores
        Entries m_entries;                                   // and a last one for a player who is not among them
        bool m_processed = false;                            // the rows are those of the last request
        std::pair<std::string, std::int64_t> m_reportedBest; // by the player with this id
    };

    static void CacheLeaderboardRequest(Ref<CachedLeaderboard> board);
    static void LoadProfiles(Ref<CachedLeaderboard> board);
    static void StoreLeaderboardEntries(CachedLeaderboard& board);
    static void ReportBestIfHigher(CachedLeaderboard& board);

    void Event_CacheLeaderboard(const Leaderboards::Request& request);
    void Event_RequestLeaderboard(std::string_view boardID);

    std::map<std::string, CachedLeaderboard, std::less<>> m_cachedLeaderboards;
};
