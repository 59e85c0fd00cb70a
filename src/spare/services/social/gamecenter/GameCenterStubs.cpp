/*
 * Simulates Game Center by raising the result events directly, with the tag of the request, before
 * the call returns. Lists keep the order that requests rely on: start, items, completion. Most
 * data is made up on the spot, but LoadLeaderboards remembers the start date of each leaderboard,
 * and LoadPreviousOccurrence finds nothing for a leaderboard that wasn't loaded before.
 */
#include "spare/services/social/gamecenter/GameCenterStubs.h"
#include "engine/graphics/assets/Texture.h"
#include "engine/text/Strings.h"

namespace Quovell::GameCenter {

namespace {

// The score of the local player; the others get one point less for each place behind.
constexpr std::int64_t topScore = 10000;
constexpr double boardSeconds = 6000;

LeaderboardEntry EntryOf(const std::optional<Player>& player, std::int64_t rank, std::int64_t score, bool isLocal) {
    // Without a player the entry holds an empty one, which has no holder and so can't load a
    // photo.
    return {{0, DateTime::UtcNow(), std::to_string(score), player.value_or(Player()), rank, score}, isLocal};
}

}

GameCenterLocalPlayerStub::GameCenterLocalPlayerStub(LocalPlayerEvents& events) : m_events(events), m_id(NewGuid()) {}

std::string GameCenterLocalPlayerStub::GetPlayerPropertiesJoin(std::string_view identifier) const {
    // An unknown identifier gets a new GamePlayerID on each call. Players made from the same
    // identifier are still equal, because only the identifier is compared.
    return identifier == m_id ? GetLocalPlayerPropertiesJoin() : NewGuid() + "|Stub Player";
}

void GameCenterLocalPlayerStub::LoadPhotoForSize(int tag, PhotoSize, std::string_view) {
    // The photo must come before the completion, which ends the request.
    m_events.OnLoadPhotoForSize(tag, Texture::White());
    m_events.OnLoadPhotoForSizeCompleted(tag, true);
}

void GameCenterLeaderboardStub::LoadLeaderboards(int tag, Texts leaderboardIDs) {
    LeaderboardEvents& events = m_holder->Events();
    events.OnLoadLeaderboardsStarted(tag);
    for (const std::string& id : leaderboardIDs) {
        const DateTime now = DateTime::UtcNow();
        events.OnLoadLeaderboard(tag, {{id, "LeaderboardTitle_" + id, LeaderboardType::Classic, "GroupIdentifier_" + id,
                                        now, now.AddSeconds(OneDayDurationSeconds), boardSeconds},
                                       m_holder});
        // try_emplace keeps the date of the first load when the same ID is loaded again.
        m_leaderboardIDToStartDate.try_emplace(id, now);
    }
    events.OnLoadLeaderboardsCompleted(tag, true);
}

void GameCenterLeaderboardStub::SubmitScoreToAll(int tag, const Submission&, Texts) {
    m_holder->Events().OnSubmitScoreToLeaderboardsCompleted(tag, true);
}

void GameCenterLeaderboardStub::SubmitScore(int tag, const Submission&, Text) {
    m_holder->Events().OnSubmitScoreToLeaderboardCompleted(tag, true);
}

void GameCenterLeaderboardStub::LoadPreviousOccurrence(int tag, Text text) {
    const std::optional board = Leaderboard::TryParseProperties(text, m_holder);
    // A text that can't be parsed gives end(), so the condition below reads the board only if
    // there is one.
    const auto first =
        board ? m_leaderboardIDToStartDate.find(board->BaseLeaderboardID) : m_leaderboardIDToStartDate.end();
    // Only the remembered occurrence has a previous one. If it started on 2 May, the answer starts
    // on 1 May and names 2 May as its next start. Asking again with that answer finds 1 May
    // instead of 2 May, so the request completes without a leaderboard.
    if (first != m_leaderboardIDToStartDate.end() && first->second == board->StartDate) {
        LeaderboardInitialisationData previous = *board;
        previous.NextStartDate = board->StartDate;
        previous.StartDate = board->StartDate.AddSeconds(-OneDayDurationSeconds);
        previous.Duration = OneDayDurationSeconds;
        m_holder->Events().OnLoadPreviousOccurrence(tag, {previous, m_holder});
    }
    m_holder->Events().OnLoadPreviousOccurrenceCompleted(tag, true);
}

void GameCenterLeaderboardStub::LoadImage(int tag, Text) {
    m_holder->Events().OnLoadImage(tag, Texture::White());
    m_holder->Events().OnLoadImageCompleted(tag, true);
}

LeaderboardEntry GameCenterLeaderboardStub::LocalEntry(std::int64_t rank) const {
    return EntryOf(m_holder->Players()->ReadLocalPlayer(), rank, topScore, /*isLocal=*/true);
}

LeaderboardEntry GameCenterLeaderboardStub::OtherEntry(std::string_view identifier, std::int64_t placesBehind) const {
    // One place behind gives rank 2 and score 9999.
    return EntryOf(m_holder->Players()->TryGetPlayer(identifier), 1 + placesBehind, topScore - placesBehind,
                   /*isLocal=*/false);
}

void GameCenterLeaderboardStub::LoadEntriesForPlayerScope(int tag, const ScopeQuery& query, Text) {
    LeaderboardEvents& events = m_holder->Events();
    m_totalPlayerCount = query.rangeLength;
    events.OnLoadEntriesForPlayerScopeStarted(tag);
    const LeaderboardEntry local = LocalEntry(query.rangeStartIndex);
    events.OnLoadLocalEntryForPlayerScope(tag, local);
    // The local entry is sent twice, on its own and as the first of the list. With a start index
    // of 1 and a length of 3, the list has the ranks 1, 2 and 3 with the scores 10000, 9999 and
    // 9998.
    for (std::int64_t place = 0; place < m_totalPlayerCount; ++place)
        events.OnLoadEntryForPlayerScope(tag, place == 0 ? local : OtherEntry(NewGuid(), place));
    events.OnLoadEntriesForPlayerScopeCompleted(tag, true);
}

void GameCenterLeaderboardStub::LoadEntriesForPlayers(int tag, Texts identifiers, LeaderboardTimeScope, Text) {
    LeaderboardEvents& events = m_holder->Events();
    events.OnLoadEntriesForPlayersStarted(tag);
    events.OnLoadLocalEntryForPlayers(tag, LocalEntry(1));
    // place is raised before its use, so the first identifier gets rank 2, behind the local
    // player.
    for (std::int64_t place = 0; const std::string& identifier : identifiers)
        events.OnLoadEntryForPlayers(tag, OtherEntry(identifier, ++place));
    events.OnLoadEntriesForPlayersCompleted(tag, true);
}

// With no game between the two events, the caller gets success and an empty list.
void StubNativeGameCenterSaveGame::FetchSavedGames(int tag) {
    m_events.OnFetchSavedGamesStarted(tag);
    m_events.OnFetchSavedGamesCompleted(tag, true);
}

// The versions and the data are ignored, and the list of resolved games is empty.
void StubNativeGameCenterSaveGame::ResolveConflictingSavedGames(int tag, Text, Text) {
    m_events.OnResolveConflictingSavedGamesStarted(tag);
    m_events.OnResolveConflictingSavedGamesCompleted(tag, true);
}

}
