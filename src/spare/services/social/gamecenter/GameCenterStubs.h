#pragma once
#include "spare/services/social/gamecenter/GameCenterLeaderboard.h"
#include "spare/services/social/gamecenter/GameCenterSaveGame.h"

// Native sides for a platform without Game Center. They answer inside the call, always with success.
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
    std::string GetPlayerPropertiesJoin(std::string_view identifier) const override; // a new id each time
    std::string GetLocalPlayerPropertiesJoin() const override { return m_id + "|Stub Local Player"; }
    void LoadPhotoForSize(int tag, PhotoSize, std::string_view) override;

private:
    LocalPlayerEvents& m_events;
    const std::string m_id;
};

// Every board begins when it is asked for, and the local player leads it.
class GameCenterLeaderboardStub : public INativeGameCenterLeaderboard {
public:
    static constexpr double OneDayDurationSeconds = 86400;

    void SetHolder(GameCenterLeaderboard& holder) override { m_holder = holder; }
    bool IsLegacyAPI() const override { return false; }
    bool IsAvailable() const override { return true; }
    void LoadLeaderboards(int tag, Texts leaderboardIDs) override;
    void SubmitScoreToAll(int tag, const Submission&, Texts) override;
    void SubmitScore(int tag, const Submission&, Text) override;
    void LoadPreviousOccurrence(int tag, Text board) override; // only the first of each id has one
    void LoadImage(int tag, Text) override;
    void LoadEntriesForPlayerScope(int tag, const ScopeQuery& query, Text) override;
    std::int64_t GetLastLoadEntriesForPlayerScopeTotalPlayerCount() const override { return m_totalPlayerCount; }
    void LoadEntriesForPlayers(int tag, Texts identifiers, LeaderboardTimeScope, Text) override;

private:
    LeaderboardEntry LocalEntry(std::int64_t rank) const;
    LeaderboardEntry OtherEntry(std::string_view identifier, std::int64_t placesBehind) const;

    Ref<GameCenterLeaderboard> m_holder;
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
