#pragma once
#include "app/boot/GameBoot.h"
#include "app/modes/GamePause.h"
#include "app/modes/GameReset.h"
#include "app/modes/ModeEntry.h"
#include "core/logging/ConditionalOutput.h"
#include "core/systems/HasInstance.h"

class GameOverState;

// Keeps the application in one mode at a time. Everybody asks for another through AppModes, and the request comes here.
// The GameReset leads into a mode through the loading screen, the ModeEntry at once. One for the whole game; lives in
// the game scene.
class GameState : public Component, public HasInstance<GameState>, public AppModes::IKeeper, public IConditionalLogger {
public:
    GameState();
    ~GameState() override;

    static void SetRacingState(bool isRacing);
    static bool HUDTransitioning() { return s_instance->m_hudTransition; }
    static void SetHUDTransitioning(bool transitioning) { s_instance->m_hudTransition = transitioning; }

    // Does nothing at a moment at which the run cannot be paused.
    static void Pause();
    static void UnPause();

    // For taking pictures of a run: while it is on, losing the focus does not pause.
    static void SwapScreenshotEnabled() { s_instance->m_pause.SwapScreenshotEnabled(); }
    static bool GetScreenshotEnabled() { return s_instance->m_pause.GetScreenshotEnabled(); }

    // A reset, the end of a run or the hand-over of an event's prizes is under way.
    static bool IsChanging();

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
    void OnSaveLoaded();
    void ApplicationQuit();

    std::vector<int> m_costToContinue{1}; // authored: revive tokens for each paid revive of a run

    AppModes::State& m_modes = Shared<AppModes::State>();
    bool m_hudTransition = false;
    GameBoot m_boot;
    GamePause m_pause;
    ModeEntry m_entry{m_pause};
    GameReset m_reset{m_boot, m_pause, m_entry};
    std::unique_ptr<GameOverState> m_gameOverState; // once the save is loaded

    DESCRIBE(GameState, Component, m_costToContinue)
};
