/*
 * Carries replies from native code to the requests waiting in GameCenterLeaderboard. Each message
 * method converts its text to a flag, leaderboard, entry or image and raises an event of m_holder,
 * whose coroutines wait for the completed events. The holder must therefore be set before messages
 * arrive.
 */
#pragma once
#include "spare/services/social/gamecenter/GameCenterLeaderboard.h"

namespace Quovell::GameCenter {

// Receives messages from the native implementation of leaderboards. Each message raises the event of the same name.
class GameCenterLeaderboardListener : public GameCenterListener {
    using Events = LeaderboardEvents;

public:
    // The first holder stays: once one is set, later calls change nothing.
    void SetHolder(Ref<GameCenterLeaderboard> holder) { m_holder = m_holder ? m_holder : holder; }

    void LoadLeaderboardsStarted() { Raise(m_holder, &Events::OnLoadLeaderboardsStarted); }
    // Brings one leaderboard per message; GameCenterLeaderboard::LoadLeaderboards collects them
    // until the completed message.
    void LoadLeaderboard(Text text) { Raise(m_holder, &Events::OnLoadLeaderboard, Board(text)); }
    // GameCenterLeaderboard::LoadLeaderboards waits for this event, so without this message its
    // completion isn't called.
    void LoadLeaderboardsCompleted(Text text) { Raise(m_holder, &Events::OnLoadLeaderboardsCompleted, Flag(text)); }
    // Answers SubmitScoreToAll, for which GameCenterLeaderboard::SubmitScore waits. The similarly
    // named message for a single leaderboard raises a different event.
    void SubmitScoreToLeaderboardsCompleted(Text text) {
        Raise(m_holder, &Events::OnSubmitScoreToLeaderboardsCompleted, Flag(text));
    }
    void LoadPreviousOccurrence(Text text) { Raise(m_holder, &Events::OnLoadPreviousOccurrence, Board(text)); }
    void LoadPreviousOccurrenceCompleted(Text text) {
        Raise(m_holder, &Events::OnLoadPreviousOccurrenceCompleted, Flag(text));
    }
    void SubmitScoreToLeaderboardCompleted(Text text) {
        Raise(m_holder, &Events::OnSubmitScoreToLeaderboardCompleted, Flag(text));
    }
    // Here the text is the image's raw data, not a description of its properties.
    void LoadImage(Text text) { Raise(m_holder, &Events::OnLoadImage, LastImage(text)); }
    void LoadImageCompleted(Text text) { Raise(m_holder, &Events::OnLoadImageCompleted, Flag(text)); }
    void LoadEntriesForPlayerScopeStarted() { Raise(m_holder, &Events::OnLoadEntriesForPlayerScopeStarted); }
    // The local player's entry has an event of its own, so that receivers can tell it from the
    // other entries.
    void LoadLocalEntryForPlayerScope(Text text) {
        Raise(m_holder, &Events::OnLoadLocalEntryForPlayerScope, Entry(text));
    }
    void LoadEntryForPlayerScope(Text text) { Raise(m_holder, &Events::OnLoadEntryForPlayerScope, Entry(text)); }
    void LoadEntriesForPlayerScopeCompleted(Text text) {
        Raise(m_holder, &Events::OnLoadEntriesForPlayerScopeCompleted, Flag(text));
    }
    // From here on, the messages belong to requests for listed players. They mirror those for a
    // player scope but raise separate events, so the two kinds of request don't mix.
    void LoadEntriesForPlayersStarted() { Raise(m_holder, &Events::OnLoadEntriesForPlayersStarted); }
    void LoadLocalEntryForPlayers(Text text) { Raise(m_holder, &Events::OnLoadLocalEntryForPlayers, Entry(text)); }
    void LoadEntryForPlayers(Text text) { Raise(m_holder, &Events::OnLoadEntryForPlayers, Entry(text)); }
    void LoadEntriesForPlayersCompleted(Text text) {
        Raise(m_holder, &Events::OnLoadEntriesForPlayersCompleted, Flag(text));
    }

private:
    // Hands the holder to the parsed leaderboard; it is null if SetHolder hasn't been called.
    std::optional<Leaderboard> Board(Text text) const { return Leaderboard::TryParseProperties(text, m_holder); }
    std::optional<LeaderboardEntry> Entry(Text text) const;
    std::optional<Ref<Texture>> LastImage(Text bytes) const;

    // Null until SetHolder is called. Entry and LastImage check for this themselves.
    Ref<GameCenterLeaderboard> m_holder;

    // Names every message method, but not SetHolder or the private helpers. Keep the list in step
    // when adding or renaming a message.
    DESCRIBE(GameCenterLeaderboardListener, GameCenterListener, LoadLeaderboardsStarted, LoadLeaderboard,
             LoadLeaderboardsCompleted, SubmitScoreToLeaderboardsCompleted, LoadPreviousOccurrence,
             LoadPreviousOccurrenceCompleted, SubmitScoreToLeaderboardCompleted, LoadImage, LoadImageCompleted,
             LoadEntriesForPlayerScopeStarted, LoadLocalEntryForPlayerScope, LoadEntryForPlayerScope,
             LoadEntriesForPlayerScopeCompleted, LoadEntriesForPlayersStarted, LoadLocalEntryForPlayers,
             LoadEntryForPlayers, LoadEntriesForPlayersCompleted)
};

}
