#include "services/social/LeaderboardPopulator.h"
#include "common/bundles/Internet.h"
#include "common/events/EventDispatch.h"
#include "services/social/Community.h"
#include "services/social/LeaderboardContent.h"
#include "services/tuning/PlayerFacts.h"

namespace {

using Entry = Leaderboards::Entry;

SocialPlatformApi& Platform() { return SocialPlatformApi::Active(); }

Entry RowOf(const SocialScore* score, const SocialUserProfile* profile) {
    Entry row{.m_rank = 0};
    if (profile) {
        row.m_user = profile->userName;
        row.m_id = profile->id;
        row.m_avatar = profile->image;
        row.m_source = profile->source;
    }
    if (!score || score->value == 0) return row;
    const SocialLocalUser& player = Platform().localUser();
    row.m_rank = score->rank;
    row.m_score = score->value;
    row.m_valid = profile;
    row.m_playersRank = profile && player.authenticated && score->userID == player.id;
    return row;
}

Entry OwnRowOf(const SocialScore& score) {
    const SocialLocalUser& player = Platform().localUser();
    const bool isRanked = score.rank >= 1;
    return {isRanked, isRanked, score.rank, player.userName, player.id, score.value, player.image};
}

template <class T> const T* ItemOrNone(const std::vector<T>& list, int index) {
    return index < std::ssize(list) ? &list[index] : nullptr;
}

}

LeaderboardPopulator::LeaderboardPopulator() {
    constexpr auto first = EventDispatch::Priority::Highest;
    EventDispatch::RegisterInterest("CacheLeaderboard", this, &LeaderboardPopulator::Event_CacheLeaderboard, first);
    EventDispatch::RegisterInterest("RequestLeaderboard", this, &LeaderboardPopulator::Event_RequestLeaderboard, first);
}

void LeaderboardPopulator::Event_CacheLeaderboard(const Leaderboards::Request& request) {
    if (!Platform().localUser().authenticated) return;
    CachedLeaderboard& board = m_cachedLeaderboards[request.m_leaderboardID];
    if (!board.m_leaderboard) {
        board.m_boardID = request.m_leaderboardID;
        board.m_type = request.m_leaderboard;
        board.m_leaderboard = Platform().CreateLeaderboard();
        board.m_leaderboard->id = NameOf(request.m_leaderboard);
    }
    const bool friendsOnly = request.m_filter == Leaderboards::Request::Filter::Friends;
    board.m_leaderboard->userScope = friendsOnly ? SocialUserScope::FriendsOnly : SocialUserScope::Global;
    board.m_leaderboard->count = request.m_entries;
    board.m_processed = false;
    CacheLeaderboardRequest(board);
}

// Loads the scores, then the players' profiles. Without a connection, or after a failure, the leaderboard shows the
// scores that were loaded before.
void LeaderboardPopulator::CacheLeaderboardRequest(Ref<CachedLeaderboard> board) {
    if (!Internet::ConnectionAvailable()) return StoreLeaderboardEntries(*board);
    Platform().LoadScores(*board->m_leaderboard, [board](bool success) {
        if (!board || board->m_processed) return;
        if (success && !board->m_leaderboard->scores.empty()) LoadProfiles(board);
        else StoreLeaderboardEntries(*board);
    });
}

void LeaderboardPopulator::LoadProfiles(Ref<CachedLeaderboard> board) {
    std::vector<std::string> ids;
    for (const SocialScore& score : board->m_leaderboard->scores) ids.push_back(score.userID);
    Platform().LoadUsers(ids, [board](const std::vector<SocialUserProfile>& profiles) {
        if (!board) return;
        if (!profiles.empty()) board->m_profiles = profiles;
        StoreLeaderboardEntries(*board);
    });
}

void LeaderboardPopulator::StoreLeaderboardEntries(CachedLeaderboard& board) {
    const SocialLeaderboard& loaded = *board.m_leaderboard;
    const int count = loaded.scores.empty() ? loaded.count : int(loaded.scores.size());
    std::vector<Entry>& rows = board.m_entries;
    rows.clear();
    for (int index = 0; index < count; ++index)
        rows.push_back(RowOf(ItemOrNone(loaded.scores, index), ItemOrNone(board.m_profiles, index)));
    const bool isListed = std::ranges::any_of(rows, &Entry::m_playersRank);
    rows.push_back(isListed ? RowOf(nullptr, nullptr) : OwnRowOf(loaded.localUserScore.value_or(SocialScore())));

    ReportBestIfHigher(board);
    board.m_processed = true;
    EventDispatch::GenerateEvent("LeaderboardCacheComplete", board.m_boardID, !loaded.scores.empty());
}

// If the leaderboard shows a lower score than the player's best score, reports the best score and reloads the
// leaderboard.
void LeaderboardPopulator::ReportBestIfHigher(CachedLeaderboard& board) {
    std::optional<std::int64_t> shown;
    for (const Entry& row : board.m_entries)
        if (row.m_playersRank) shown = std::max(shown.value_or(row.m_score), row.m_score);
    const std::int64_t best = PlayerFacts::Get().bestScore();
    const std::pair report(Platform().localUser().id, best);
    // Don't report the same score twice. Each report reloads the leaderboard, which calls this function again.
    if (!shown || best <= *shown || board.m_reportedBest == report) return;
    Platform().ReportScore(best, board.m_leaderboard->id, [board = Ref(board), report](bool success) {
        if (!success || !board) return;
        board->m_reportedBest = report;
        if (Community::NotNull()) Community::Instance()->CacheLeaderboards();
    });
}

void LeaderboardPopulator::Event_RequestLeaderboard(std::string_view boardID) {
    const auto found = m_cachedLeaderboards.find(boardID);
    if (found == m_cachedLeaderboards.end() || !found->second.m_processed || !Platform().localUser().authenticated)
        return;
    CachedLeaderboard& board = found->second;
    LeaderboardModifier::UpdateLeaderboardData(board.m_type, board.m_entries);
    EventDispatch::GenerateEvent("LeaderboardRequestComplete", board.m_boardID, board.m_entries);
    cachedEntries() = board.m_entries;
}
