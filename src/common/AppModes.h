#pragma once
#include "core/Engine.h"

ENUMERATION(AppMode, Undefined, Menu, Game, PauseMenu)

// The mode of the application. Everybody can read it here, and ask for another. The GameState decides, and writes it.
class AppModes {
public:
    static AppMode GetMode() { return Shared<State>().current; }
    static AppMode GetNextMode() { return Shared<State>().next; } // to which a change is leading
    static bool InGame() { return GetMode() == AppMode::Game; }
    static bool InMenu() { return GetMode() == AppMode::Menu; }
    static bool ResettingForGame() { return GetNextMode() == AppMode::Game; }
    static bool IsGameObscured() { return Shared<State>().isGameObscured; } // by an advert

    // From the tap on Run until the curtain has opened on the runner. The MenuTriggers tell.
    static bool PreparingGame() { return Shared<State>().isPreparingGame; }
    static void SetPreparingGame(bool preparing) { Shared<State>().isPreparingGame = preparing; }
    // Seconds since the start of the present run; between runs, since the start of the last one.
    static float TimeInGame() {
        return float(IsAvailable() ? Clock::Time() - Shared<State>().startTime : Clock::TimeSinceSceneLoad());
    }
    // A race lasts from the start of a run to its end, through pauses and revives.
    static bool IsRacing() { return !RaceID().empty(); }
    static const std::string& RaceID() { return Shared<State>().raceID; }

    // Requests can be made as soon as there is a keeper. They are carried out within the call, or dropped if a reset or
    // the end of a run is still under way.
    static bool IsAvailable() { return bool(Shared<State>().keeper); }
    static void RequestReset(AppMode mode, bool exitingRace = false) { Keeper().RequestReset(mode, exitingRace); }
    static void RequestMode(AppMode mode, bool exitingRace = false) { Keeper().RequestMode(mode, exitingRace); }
    static void RequestGameOver(bool allowRespawn) { Keeper().RequestGameOver(allowRespawn); }
    static void GameOverReset(AppMode mode) { Keeper().GameOverReset(mode); }
    static void GameOverScreenToHome() { Keeper().ReturnHome(); }

    class IKeeper {
    public:
        virtual ~IKeeper() = default;
        virtual void RequestReset(AppMode mode, bool exitingRace) = 0; // behind the loading screen
        virtual void RequestMode(AppMode mode, bool exitingRace) = 0;  // at once
        virtual void RequestGameOver(bool allowRespawn) = 0;
        virtual void GameOverReset(AppMode mode) = 0; // for a caller that resets the track itself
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
