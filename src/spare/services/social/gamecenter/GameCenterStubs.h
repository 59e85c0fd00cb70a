#pragma once
#include "spare/services/social/gamecenter/GameCenterLeaderboard.h"
#include "spare/services/social/gamecenter/GameCenterSaveGame.h"

// Stubs that replace the native code on a platform without Game Center. They answer within the call, always with
// success.
namespace Quovell::GameCenter {

class GameCenterLocalPlayerStub : public INativeGameCenterLocalPlayer {
public:
    explicit GameCenterLocalPlayerStub(LocalPlayerEvents& events);

    bool Authenticated() const override { return true; }
    std::string GamePlayerID() const override { return m_id; }
    bool Underage() const override { return false; }
    bool MultiplayerGamingRestricted() const override { return false; }
    bool PersonalisedCommunicationRestricted() const override { return false; }
    void RegisterAuthenticateHandler() override { m_events.OnAuthenticateHandler(true); }
    // Returns "id|name" of the local player if `identifier` is the local player's id. This stub knows no other players:
    // for any other id, returns a made-up player.
    std::string GetPlayerPropertiesJoin(std::string_view identifier) const override;
    std::string GetLocalPlayerPropertiesJoin() const override { return m_id + "|Stub Local Player"; }
    void LoadPhotoForSize(int tag, PhotoSize, std::string_view) override;

private:
    LocalPlayerEvents& m_events;
    const std::string m_id;
};

// Answers requests with made-up leaderboards and scores. The local player always has the highest score.
class GameCenterLeaderboardStub : public INativeGameCenterLeaderboard {
public:
    static constexpr double OneDayDurationSeconds = 86400;

    void SetHolder(GameCenterLeaderboard& holder) override { m_holder = holder; }
    bool IsLegacyAPI() const override { return false; }
    bool IsAvailable() const override { return true; }
    void LoadLeaderboards(int tag, Texts leaderboardIDs) override;
    void SubmitScoreToAll(int tag, const Submission&, Texts) override;
    void SubmitScore(int tag, const Submission&, Text) override;
    // Simulates the leaderboard of the day before: a copy of `board` that starts one day earlier. This copy has no
    // previous leaderboard itself.
    void LoadPreviousOccurrence(int tag, Text board) override;
    void LoadImage(int tag, Text) override;
    void LoadEntriesForPlayerScope(int tag, const ScopeQuery& query, Text) override;
    std::int64_t GetLastLoadEntriesForPlayerScopeTotalPlayerCount() const override { return m_totalPlayerCount; }
    void LoadEntriesForPlayers(int tag, Texts identifiers, LeaderboardTimeScope, Text) override;

private:
    LeaderboardEntry LocalEntry(std::int64_t rank) const;
    LeaderboardEntry OtherEntry(std::string_view identifier, std::int64_t placesBehind) const;

    Ref<GameCenterLeaderboard> m_holder;
    // The start date that each leaderboard had when it was first loaded.
    std::map<std::string, DateTime> m_leaderboardIDToStartDate;
    std::int64_t m_totalPlayerCount = 0;
};

class StubNativeGameCenterSaveGame final : public INativeGameCenterSaveGame {
public:
    explicit StubNativeGameCenterSaveGame(SaveGameEvents& events) : m_events(events) {}

    bool IsAvailable() const override { return true; }
    void FetchSavedGames(int tag) override;
    void SaveGameData(int tag, Text, Text) override { m_events.OnSaveGameDataCompleted(tag, true); }
    void LoadGameData(int tag, Text) override { m_events.OnLoadGameDataCompleted(tag, true); }
    void DeleteSavedGamesWithName(int tag, Text) override { m_events.OnDeleteSavedGamesWithNameCompleted(tag, true); }
    void ResolveConflictingSavedGames(int tag, Text, Text) override;

private:
    SaveGameEvents& m_events;
};

}
