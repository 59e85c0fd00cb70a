#pragma once
#include "common/AppMode.h"
#include "core/Engine.h"
#include "core/logging/ConditionalOutput.h"

class GameData;
class GameOverState;
class LoadingScreenFlow;
enum class GameDataTypes : int;

// Keeps the application in one mode at a time and announces every change, in an order that the whole game relies on.
// A mode is entered through a reset behind the loading screen, which reloads character, content and track, or directly
// (pause, resume, revive, end of a run). One for the whole game; lives in the game scene.
class GameState : public Component, public IConditionalLogger {
public:
    using Mode = AppMode;
    static constexpr int DefaultNumLeaderboardEntries = 30;

    GameState();
    ~GameState() override;

    static Ref<GameState> Instance() { return s_gameState; } // none before it has started
    static bool IsAvailable() { return bool(s_gameState); }
    static Mode GetMode() { return AppModes::Current(); }
    static Mode GetNextMode() { return AppModes::Next(); }
    static bool InGame() { return GetMode() == Mode::Game; }
    static bool InMenu() { return GetMode() == Mode::Menu; }
    static bool ResettingForGame() { return GetNextMode() == Mode::Game; }
    static float TimeInGame();
    static bool IsGameObscured() { return s_gameState && s_gameState->IsGameCurrentlyObscured(); }
    static bool HasVriskServerInitialised() { return s_gameState && s_gameState->m_vriskServerInitialised; }

    // A race lasts from the start of a run to its end, through pauses and revives.
    static bool IsRacing() { return Shared<Race>().isRacing; }
    static const std::string& RaceID() { return Shared<Race>().id; }
    static void SetRacingState(bool isRacing);
    static bool HUDTransitioning() { return Shared<Race>().hudTransition; }
    static void SetHUDTransitioning(bool transitioning) { Shared<Race>().hudTransition = transitioning; }

    static void RequestReset(Mode mode, bool exitingRace = false);
    static void RequestMode(Mode mode, bool exitingRace = false);
    static void RequestGameOver(bool allowRespawn);
    static void GameOverScreenToHome() { s_gameState->ReturnHome(); }
    // Does nothing at a moment at which the run cannot be paused.
    static void Pause();
    static void UnPause();

    // For taking pictures of a run: while it is on, losing the focus does not pause.
    static void SwapScreenshotEnabled() { s_gameState->m_screenshotDebugEnabled ^= true; }
    static bool GetScreenshotEnabled() { return s_gameState->m_screenshotDebugEnabled; }

    void StartReset(Mode mode) { StartRoutine(DoStartReset(mode)); }
    // For whoever resets the track without the loading screen.
    void GameOverReset(Mode mode);
    void ReturnHome();
    void CacheLeaderboards(int numEntries = DefaultNumLeaderboardEntries);
    bool IsGameCurrentlyObscured() const { return HasFlag(m_state, State::GameObscured); }

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;
    void OnFocus(bool gained) override;
    void OnPause(bool paused) override;

private:
    FLAG_ENUMERATION(State, None = 1, Resetting = 2, Starting = 4, Dialog = 8, PollAssets = 16, GameObscured = 32,
                     LoadingNotifed = 64, PendingLeaderboard = 128, LeaderboardReady = 256)
    struct Race {
        bool isRacing = false, hudTransition = false;
        std::string id;
    };

    void Set(State flags, bool on) { m_state = on ? m_state | flags : m_state & ~flags; }

    // The part of the boot that needs the game's scenes
    Routine DoStart();
    Routine InitialiseServer();
    void ApplicationQuit();

    // Resets
    Routine DoStartReset(Mode mode);
    void BeginLoading(Mode mode);
    void OnIdentTransitionInStarted(int index, int lastIndex);
    void OnIdentTransitionInFinished(int index, int lastIndex);
    void OnIdentTransitionOutStarted(int index, int lastIndex);
    void OnIdentTransitionOutFinished(int index, int lastIndex);
    Routine LoadTransitionOut();
    Routine LoadCharacterAndContent();
    void UpdateLoadingState();

    // Entering a mode
    void StartMode(Mode mode);
    void LoadTransitionFinish();
    void CompleteLoadTransitionFinish();
    Routine OpenMainMenu();
    void ApplyTimeScale(Mode mode) const;
    void ApplyDialogTimeScale() const;
    bool CanPause() const;

    void RequestLeaderboard();

    void OnAdvert(bool showing);
    void Event_OnDialogShown();
    void Event_OnDialogHidden();
    void Event_OnTutorialCompletionFlowStarted() { m_characterDefeated = true; }
    void Event_OnZoltDeath(const std::string&) { m_characterDefeated = true; }
    void Event_OnZoltResurrection() { m_characterDefeated = false; }
    void Event_OnNewGameStarted() { m_characterDefeated = false; }
    void Event_LeaderboardCacheComplete(const std::string& leaderboard, bool loaded);
    void Event_LegalAccessGranted() { m_legalAccessGranted = true; }
    void Event_GameDataUpdated(const GameData&, GameDataTypes typeUpdated);

    static inline Ref<GameState> s_gameState;

    std::vector<int> m_costToContinue{1}; // authored: revive tokens for each paid revive of a run

    Mode &m_nextState = Shared<AppModes>().next, &m_currentState = Shared<AppModes>().current;
    State m_state = State::None;
    double m_gameStartTime = 0;
    bool m_characterDefeated = false, m_lacksFocus = false, m_screenshotDebugEnabled = false;
    std::unique_ptr<GameOverState> m_gameOverState;
    Ref<LoadingScreenFlow> m_loadingScreenFlow;
    std::optional<int> m_leaderboardEntriesToCache; // asked for in the next frame

    // How far the boot has come
    bool m_legalAccessGranted = false, m_gameDataGatekeeperReady = false;
    bool m_hasTriggeredAgeConfirmed = false, m_vriskServerInitialised = false, m_hasReloaded = false;

    DESCRIBE(GameState, Component, m_costToContinue)
};
