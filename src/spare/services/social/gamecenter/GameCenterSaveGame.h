#pragma once
#include "core/systems/ISystem.h"
#include "spare/services/social/gamecenter/GameCenterListener.h"

namespace Quovell::GameCenter {

// The native side knows it by its text, and two are the same if their texts are.
struct SavedGame {
    // From "name|device|date".
    static std::optional<SavedGame> TryParseProperties(std::string_view properties);
    bool operator==(const SavedGame& other) const { return Properties == other.Properties; }
    std::string ToString() const;

    std::string Name, DeviceName;
    DateTime ModificationDate;
    std::string Properties;
};

struct SaveGameEvents {
    Event<> OnFetchSavedGamesStarted, OnResolveConflictingSavedGamesStarted;
    Event<const SavedGame&> OnFetchSavedGame, OnSaveGameData, OnResolveConflictingSavedGame;
    Event<std::string_view> OnLoadGameData;
    Event<bool> OnFetchSavedGamesCompleted, OnSaveGameDataCompleted, OnLoadGameDataCompleted,
        OnDeleteSavedGamesWithNameCompleted, OnResolveConflictingSavedGamesCompleted;
    // These come unasked, so their tag means nothing.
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

// Game Center's saved games: texts under a name, of which several devices may have left versions. Without a native side
// every request fails at once.
class GameCenterSaveGame final : public PlainSystem {
public:
    using SavedGames = const std::vector<SavedGame>&;

    // This platform has only the stub, which keeps nothing.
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

    // Between AppInitialise and AppShutdown: what has happened on other devices.
    Listeners<const SavedGame&> OnDidModifySavedGame;
    Listeners<SavedGames> OnHasConflictingSavedGames;

private:
    void OnAppInitialise();
    void OnAppShutdown();

    SaveGameEvents m_events;
    std::unique_ptr<INativeGameCenterSaveGame> m_native;
    Ref<GameCenterSaveGameListener> m_listener; // none for the stub
    std::optional<Tracked> m_watching;          // owns the listeners to what comes unasked
    std::vector<SavedGame> m_conflictingSavedGames;
};

}
