#pragma once
#include "app/boot/GameBoot.h"
#include "app/modes/GamePause.h"
#include "app/modes/GameReset.h"
#include "app/modes/ModeEntry.h"
#include "core/logging/ConditionalOutput.h"
#include "core/systems/HasInstance.h"

class GameOverState;

// Changes the mode of the game, for example from the main menu to a run. Other code requests these changes through
// AppModes. Belongs to the game scene.
class GameState : public Component, public HasInstance<GameState>, public AppModes::IKeeper, public IConditionalLogger {
public:
    GameState();
    ~GameState() override;

    static void SetRacingState(bool isRacing);
    static bool HUDTransitioning() { return s_instance->m_hudTransition; }
    static void SetHUDTransitioning(bool transitioning) { s_instance->m_hudTransition = transitioning; }

    // Does nothing if the run can't be paused at this moment.
    static void Pause();
    static void UnPause();

    // Switches the screenshot mode on or off. In this mode, a run continues when the window loses the focus.
    static void SwapScreenshotEnabled() { s_instance->m_pause.SwapScreenshotEnabled(); }
    static bool GetScreenshotEnabled() { return s_instance->m_pause.GetScreenshotEnabled(); }

    // Returns true while the game changes to another mode. Further requests for a mode are ignored until the change is
    // complete.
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

    // Prices of the revives in a run, in revive tokens. Obsolete, because players no longer have revive tokens.
    std::vector<int> m_costToContinue{1};

    AppModes::State& m_modes = Shared<AppModes::State>();
    bool m_hudTransition = false;
    GameBoot m_boot;
    GamePause m_pause;
    ModeEntry m_entry{m_pause};
    GameReset m_reset{m_boot, m_pause, m_entry};
    std::unique_ptr<GameOverState> m_gameOverState; // created when the save is loaded

    DESCRIBE(GameState, Component, m_costToContinue)
};
