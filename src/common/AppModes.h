#pragma once
#include "core/Engine.h"

ENUMERATION(AppMode, Undefined, Menu, Game, PauseMenu)

// The mode of the application. Any code can read the mode here, or request another one. The GameState carries out the
// requests and writes the mode.
class AppModes {
public:
    static AppMode GetMode() { return Shared<State>().current; }
    // Returns the requested mode, or the current mode if no change is in progress.
    static AppMode GetNextMode() { return Shared<State>().next; }
    static bool InGame() { return GetMode() == AppMode::Game; }
    static bool InMenu() { return GetMode() == AppMode::Menu; }
    static bool ResettingForGame() { return GetNextMode() == AppMode::Game; }
    static bool IsGameObscured() { return Shared<State>().isGameObscured; } // true while an advert covers the game

    // True from the press of the play button until the new run is visible.
    static bool PreparingGame() { return Shared<State>().isPreparingGame; }
    static void SetPreparingGame(bool preparing) { Shared<State>().isPreparingGame = preparing; }
    // Returns the seconds of game time since the latest run began, even if that run has ended.
    static float TimeInGame() {
        return float(IsAvailable() ? Clock::Time() - Shared<State>().startTime : Clock::TimeSinceSceneLoad());
    }
    // Returns true from the start of a run to its end, also during pauses and revives.
    static bool IsRacing() { return !RaceID().empty(); }
    static const std::string& RaceID() { return Shared<State>().raceID; }

    // Returns true once the GameState exists. Before that, no mode can be requested.
    static bool IsAvailable() { return bool(Shared<State>().keeper); }
    // Shows the loading screen, and then enters `mode`. Does nothing if another change of the mode is in progress.
    static void RequestReset(AppMode mode, bool exitingRace = false) { Keeper().RequestReset(mode, exitingRace); }
    static void RequestMode(AppMode mode, bool exitingRace = false) { Keeper().RequestMode(mode, exitingRace); }
    static void RequestGameOver(bool allowRespawn) { Keeper().RequestGameOver(allowRespawn); }
    static void GameOverReset(AppMode mode) { Keeper().GameOverReset(mode); }
    static void GameOverScreenToHome() { Keeper().ReturnHome(); }

    class IKeeper {
    public:
        virtual ~IKeeper() = default;
        virtual void RequestReset(AppMode mode, bool exitingRace) = 0;
        virtual void RequestMode(AppMode mode, bool exitingRace) = 0; // changes the mode at once
        virtual void RequestGameOver(bool allowRespawn) = 0;
        // Makes `mode` the next mode, but does not enter the mode. Called while the track is reset after a run.
        virtual void GameOverReset(AppMode mode) = 0;
        virtual void ReturnHome() = 0;
    };
    struct State {
        Ref<IKeeper> keeper;
        AppMode current = AppMode::Undefined, next = AppMode::Undefined;
        double startTime = 0;
        std::string raceID; // empty between races
        bool isGameObscured = false, isPreparingGame = false;
    };

private:
    static IKeeper& Keeper() { return *Shared<State>().keeper; }
};
