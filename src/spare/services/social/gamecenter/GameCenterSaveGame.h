#pragma once
#include "core/systems/ISystem.h"
#include "spare/services/social/gamecenter/GameCenterListener.h"

namespace Quovell::GameCenter {

struct SavedGame {
    // Parses a text of the form "name|device|date".
    static std::optional<SavedGame> TryParseProperties(std::string_view properties);
    bool operator==(const SavedGame& other) const { return Properties == other.Properties; }
    std::string ToString() const;

    std::string Name, DeviceName;
    DateTime ModificationDate;
    // The text "name|device|date". The native code uses this text to identify the saved game.
    std::string Properties;
};

struct SaveGameEvents {
    Event<> OnFetchSavedGamesStarted, OnResolveConflictingSavedGamesStarted;
    Event<const SavedGame&> OnFetchSavedGame, OnSaveGameData, OnResolveConflictingSavedGame;
    Event<std::string_view> OnLoadGameData;
    Event<bool> OnFetchSavedGamesCompleted, OnSaveGameDataCompleted, OnLoadGameDataCompleted,
        OnDeleteSavedGamesWithNameCompleted, OnResolveConflictingSavedGamesCompleted;
    // Game Center raises these events on its own, not in answer to a request from the game.
    Event<> OnHasConflictingSavedGamesStarted, OnHasConflictingSavedGamesCompleted;
    Event<const SavedGame&> OnDidModifySavedGame, OnHasConflictingSavedGame;
};

class INativeGameCenterSaveGame {
public:
    using Text = std::string_view;

    virtual ~INativeGameCenterSaveGame() = default;
    virtual bool IsAvailable() const = 0;
    virtual void Initialise(Text /*listenerName*/, Text /*separator*/) {}
    virtual void Deinitialise() {}
    virtual void FetchSavedGames(int tag) = 0;
    virtual void SaveGameData(int tag, Text name, Text data) = 0;
    virtual void LoadGameData(int tag, Text savedGame) = 0;
    virtual void DeleteSavedGamesWithName(int tag, Text name) = 0;
    virtual void ResolveConflictingSavedGames(int tag, Text savedGamesJoined, Text data) = 0;
};

class GameCenterSaveGameListener;

// Saves and loads texts by name in Game Center. Several devices may have saved different versions under one name.
// Without a native implementation, every request fails at once.
class GameCenterSaveGame final : public PlainSystem {
public:
    using SavedGames = const std::vector<SavedGame>&;

    // If `forceStub` is true, every request succeeds, but nothing is stored. Otherwise every request fails, because
    // there is no native implementation.
    explicit GameCenterSaveGame(bool forceStub = false);
    GameCenterSaveGame(std::unique_ptr<INativeGameCenterSaveGame> native, Ref<GameCenterSaveGameListener> listener);

    bool IsGameCenterSaveGameValid() const { return bool(m_native); }
    SaveGameEvents& Events() { return m_events; }

    void Initialise();
    void Deinitialise();
    bool IsAvailable() const { return m_native && m_native->IsAvailable(); }

    Routine FetchSavedGames(Completion<SavedGames> completion);
    Routine SaveGameData(std::string name, std::string data, Completion<const SavedGame&> completion);
    Routine LoadGameData(SavedGame savedGame, Completion<const std::optional<std::string>&> completion);
    Routine DeleteSavedGame(std::string name, Completion<> completion);
    Routine ResolveConflictingSavedGames(std::string data, std::vector<SavedGame> versions,
                                         Completion<SavedGames> completion);

    // Called when another device has changed a saved game.
    Listeners<const SavedGame&> OnDidModifySavedGame;
    // Called when several devices have saved different versions under one name.
    Listeners<SavedGames> OnHasConflictingSavedGames;

private:
    void OnAppInitialise();
    void OnAppShutdown();

    SaveGameEvents m_events;
    std::unique_ptr<INativeGameCenterSaveGame> m_native;
    Ref<GameCenterSaveGameListener> m_listener; // receives messages from native code; null if there is no native code
    // Owns the event listeners that OnAppInitialise adds. Resetting m_watching removes these listeners.
    std::optional<Tracked> m_watching;
    std::vector<SavedGame> m_conflictingSavedGames;
};

}
