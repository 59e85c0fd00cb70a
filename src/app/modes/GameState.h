#pragma once
#include "common/AppModes.h"
#include "core/Engine.h"
#include "core/logging/ConditionalOutput.h"

class GameData;
class GameOverState;
class LoadingScreenFlow;
enum class GameDataTypes : int;

// Keeps the application in one mode at a time and announces every change, in an order that the whole game relies on.
// A mode is entered through a reset behind the loading screen, which reloads character, content and track, or directly
// (pause, resume, revive, end of a run). One for the whole game; lives in the game scene.
class GameState : public Component, public AppModes::IKeeper, public IConditionalLogger {
public:
    GameState();
    ~GameState() override;

    static Ref<GameState> Instance() { return s_gameState; } // none before it has started

    static void SetRacingState(bool isRacing);
    static bool HUDTransitioning() { return s_gameState->m_hudTransition; }
    static void SetHUDTransitioning(bool transitioning) { s_gameState->m_hudTransition = transitioning; }

    // Does nothing at a moment at which the run cannot be paused.
    static void Pause();
    static void UnPause();

    // For taking pictures of a run: while it is on, losing the focus does not pause.
    static void SwapScreenshotEnabled() { s_gameState->m_screenshotDebugEnabled ^= true; }
    static bool GetScreenshotEnabled() { return s_gameState->m_screenshotDebugEnabled; }

    void RequestReset(AppMode mode, bool exitingRace = false) override;
    void RequestMode(AppMode mode, bool exitingRace = false) override;
    void RequestGameOver(bool allowRespawn) override;
    void GameOverReset(AppMode mode) override;
    void ReturnHome() override;

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;
    void OnFocus(bool gained) override;
    void OnPause(bool paused) override;

private:
    FLAG_ENUMERATION(State, None = 1, Resetting = 2, Starting = 4, Dialog = 8, PollAssets = 16, LoadingNotifed = 32)

    void Set(State flags, bool on) { m_state = on ? m_state | flags : m_state & ~flags; }

    // The part of the boot that needs the game's scenes
    Routine DoStart();
    Routine InitialiseServer();
    void ApplicationQuit();

    // Resets
    Routine DoStartReset(AppMode mode);
    void BeginLoading(AppMode mode);
    void OnIdentTransitionInStarted(int index, int lastIndex);
    void OnIdentTransitionInFinished(int index, int lastIndex);
    void OnIdentTransitionOutStarted(int index, int lastIndex);
    void OnIdentTransitionOutFinished(int index, int lastIndex);
    Routine LoadTransitionOut();
    Routine LoadCharacterAndContent();
    void UpdateLoadingState();

    // Entering a mode
    void StartMode(AppMode mode);
    void LoadTransitionFinish();
    void CompleteLoadTransitionFinish();
    Routine OpenMainMenu();
    void ApplyTimeScale(AppMode mode) const;
    void ApplyDialogTimeScale() const;
    bool CanPause() const;

    void OnAdvert(bool showing);
    void Event_OnDialogShown();
    void Event_OnDialogHidden();
    void Event_OnTutorialCompletionFlowStarted() { m_characterDefeated = true; }
    void Event_OnZoltDeath(const std::string&) { m_characterDefeated = true; }
    void Event_OnZoltResurrection() { m_characterDefeated = false; }
    void Event_OnNewGameStarted() { m_characterDefeated = false; }
    void Event_LegalAccessGranted() { m_legalAccessGranted = true; }
    void Event_GameDataUpdated(const GameData&, GameDataTypes typeUpdated);

    static inline Ref<GameState> s_gameState;

    std::vector<int> m_costToContinue{1}; // authored: revive tokens for each paid revive of a run

    AppModes::State& m_modes = Shared<AppModes::State>();
    State m_state = State::None;
    bool m_characterDefeated = false, m_lacksFocus = false, m_screenshotDebugEnabled = false, m_hudTransition = false;
    std::unique_ptr<GameOverState> m_gameOverState;
    Ref<LoadingScreenFlow> m_loadingScreenFlow;

    // How far the boot has come
    bool m_legalAccessGranted = false, m_gameDataGatekeeperReady = false;
    bool m_hasTriggeredAgeConfirmed = false, m_hasReloaded = false;

    DESCRIBE(GameState, Component, m_costToContinue)
};
