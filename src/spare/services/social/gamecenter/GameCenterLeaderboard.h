#pragma once
#include "spare/services/social/gamecenter/Leaderboard.h"

namespace Quovell::GameCenter {

struct LeaderboardEvents {
    Event<> OnLoadLeaderboardsStarted, OnLoadEntriesForPlayerScopeStarted, OnLoadEntriesForPlayersStarted;
    Event<const Leaderboard&> OnLoadLeaderboard, OnLoadPreviousOccurrence;
    Event<Ref<Texture>> OnLoadImage;
    Event<const LeaderboardEntry&> OnLoadLocalEntryForPlayerScope, OnLoadEntryForPlayerScope,
        OnLoadLocalEntryForPlayers, OnLoadEntryForPlayers;
    Event<bool> OnLoadLeaderboardsCompleted, OnSubmitScoreToLeaderboardsCompleted, OnLoadPreviousOccurrenceCompleted,
        OnSubmitScoreToLeaderboardCompleted, OnLoadImageCompleted, OnLoadEntriesForPlayerScopeCompleted,
        OnLoadEntriesForPlayersCompleted;
};

struct Submission {
    std::int64_t score = 0;
    std::uint64_t context = 0;
    std::string identifier;
};

struct ScopeQuery {
    LeaderboardPlayerScope players{};
    LeaderboardTimeScope time{};
    std::uint64_t rangeStartIndex = 0, rangeLength = 0;
};

// Interface for the native implementation of leaderboards. A leaderboard is passed as the text that
// Leaderboard::Properties() returns.
class INativeGameCenterLeaderboard {
public:
    using Text = std::string_view;
    using Texts = std::span<const std::string>;

    virtual ~INativeGameCenterLeaderboard() = default;
    // Sets the GameCenterLeaderboard that owns this implementation. Only needed if the implementation itself raises the
    // owner's events, GameCenterLeaderboard::Events().
    virtual void SetHolder(GameCenterLeaderboard&) {}
    virtual bool IsLegacyAPI() const = 0;
    virtual bool IsAvailable() const = 0;
    virtual void Initialise(Text /*listenerName*/, Text /*separator*/) {}
    virtual void Deinitialise() {}
    virtual void LoadLeaderboards(int tag, Texts leaderboardIDs) = 0;
    virtual void SubmitScoreToAll(int tag, const Submission& submission, Texts leaderboardIDs) = 0;
    virtual void SubmitScore(int tag, const Submission& submission, Text board) = 0;
    virtual void LoadPreviousOccurrence(int tag, Text board) = 0;
    virtual void LoadImage(int tag, Text board) = 0;
    virtual int GetLastImageLoadedWidth() const { return 0; }
    virtual int GetLastImageLoadedHeight() const { return 0; }
    virtual void LoadEntriesForPlayerScope(int tag, const ScopeQuery& query, Text board) = 0;
    virtual std::int64_t GetLastLoadEntriesForPlayerScopeTotalPlayerCount() const = 0;
    virtual void LoadEntriesForPlayers(int tag, Texts identifiers, LeaderboardTimeScope time, Text board) = 0;
};

class GameCenterLeaderboardListener;

// Loads Game Center's leaderboards and submits scores. Without a native implementation, every request fails at once.
class GameCenterLeaderboard : public PlainSystem {
public:
    // If `forceStub` is true, requests return made-up leaderboards and scores. Otherwise every request fails, because
    // there is no native implementation.
    GameCenterLeaderboard(Ref<GameCenterLocalPlayer> players, bool forceStub);
    GameCenterLeaderboard(Ref<GameCenterLocalPlayer> players, std::unique_ptr<INativeGameCenterLeaderboard> native,
                          Ref<GameCenterLeaderboardListener> listener);

    bool IsGameCenterLeaderboardValid() const { return bool(m_native); }
    INativeGameCenterLeaderboard& Native() const { return *m_native; }
    LeaderboardEvents& Events() { return m_events; }
    Ref<GameCenterLocalPlayer> Players() const { return m_players; }

    void Initialise();
    void Deinitialise();
    bool IsAvailable() const { return m_native && m_native->IsAvailable(); }
    bool IsLegacyAPI() const { return m_native && m_native->IsLegacyAPI(); }

    Routine LoadLeaderboards(std::vector<std::string> ids, Completion<const std::vector<Leaderboard>&> completion);
    Routine SubmitScore(Submission submission, std::vector<std::string> ids, Completion<> completion);

private:
    void OnAppShutdown();

    Ref<GameCenterLocalPlayer> m_players;
    LeaderboardEvents m_events;
    std::unique_ptr<INativeGameCenterLeaderboard> m_native;
    // Receives messages from native code; null if there is no native code.
    Ref<GameCenterLeaderboardListener> m_listener;
};

}
