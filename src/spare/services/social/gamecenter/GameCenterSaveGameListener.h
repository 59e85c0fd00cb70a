/*
 * Parses native messages about saved games and raises events on the holder, where waiting requests
 * and the handlers of GameCenterSaveGame pick them up. Raise adds the tag that SetHashCode stored
 * last. A list arrives as a start message, one message per game and a completion message.
 */
#pragma once
#include "spare/services/social/gamecenter/GameCenterSaveGame.h"

namespace Quovell::GameCenter {

// Receives messages from the native implementation of saved games. Each message raises the event of the same name.
class GameCenterSaveGameListener : public GameCenterListener {
    using Events = SaveGameEvents;

public:
    // The first holder stays, and later calls change nothing. Messages that arrive before it is
    // set are dropped.
    void SetHolder(Ref<GameCenterSaveGame> holder) { m_holder = m_holder ? m_holder : holder; }

    void FetchSavedGamesStarted() { Raise(m_holder, &Events::OnFetchSavedGamesStarted); }
    // A game that can't be parsed is missing from the list, but the other games and the completion
    // still arrive.
    void FetchSavedGame(Text text) { Raise(m_holder, &Events::OnFetchSavedGame, Game(text)); }
    void FetchSavedGamesCompleted(Text text) { Raise(m_holder, &Events::OnFetchSavedGamesCompleted, Flag(text)); }
    void SaveGameData(Text text) { Raise(m_holder, &Events::OnSaveGameData, Game(text)); }
    void SaveGameDataCompleted(Text text) { Raise(m_holder, &Events::OnSaveGameDataCompleted, Flag(text)); }
    // The text needs no parsing and is wrapped only because Raise expects optionals.
    void LoadGameData(Text text) { Raise(m_holder, &Events::OnLoadGameData, std::optional(text)); }
    void LoadGameDataCompleted(Text text) { Raise(m_holder, &Events::OnLoadGameDataCompleted, Flag(text)); }
    void DeleteSavedGamesWithNameCompleted(Text text) {
        Raise(m_holder, &Events::OnDeleteSavedGamesWithNameCompleted, Flag(text));
    }
    void ResolveConflictingSavedGamesStarted() { Raise(m_holder, &Events::OnResolveConflictingSavedGamesStarted); }
    void ResolveConflictingSavedGame(Text text) { Raise(m_holder, &Events::OnResolveConflictingSavedGame, Game(text)); }
    void ResolveConflictingSavedGamesCompleted(Text text) {
        Raise(m_holder, &Events::OnResolveConflictingSavedGamesCompleted, Flag(text));
    }
    // No request belongs to this message or to the conflict messages below, so GameCenterSaveGame
    // ignores their tags.
    void DidModifySavedGame(Text text) { Raise(m_holder, &Events::OnDidModifySavedGame, Game(text)); }
    void HasConflictingSavedGamesStarted() { Raise(m_holder, &Events::OnHasConflictingSavedGamesStarted); }
    void HasConflictingSavedGame(Text text) { Raise(m_holder, &Events::OnHasConflictingSavedGame, Game(text)); }
    void HasConflictingSavedGamesCompleted() { Raise(m_holder, &Events::OnHasConflictingSavedGamesCompleted); }

private:
    static std::optional<SavedGame> Game(Text text) { return SavedGame::TryParseProperties(text); }

    Ref<GameCenterSaveGame> m_holder;

    // Native code calls these functions by name, so a renamed function needs the same change
    // there, and a new one must be added to this list.
    DESCRIBE(GameCenterSaveGameListener, GameCenterListener, FetchSavedGamesStarted, FetchSavedGame,
             FetchSavedGamesCompleted, SaveGameData, SaveGameDataCompleted, LoadGameData, LoadGameDataCompleted,
             DeleteSavedGamesWithNameCompleted, ResolveConflictingSavedGamesStarted, ResolveConflictingSavedGame,
             ResolveConflictingSavedGamesCompleted, DidModifySavedGame, HasConflictingSavedGamesStarted,
             HasConflictingSavedGame, HasConflictingSavedGamesCompleted)
};

}
