#pragma once
#include "common/AppModes.h"
#include "shell/stacks/OverlayRoot.h"

// The overlay on which the pieces of the HUD lie. It opens when the runner has left the start, which gives him his full
// speed ("OnNewGameHudShown"), and makes way for pages, a death and a boss's close-ups. Lives in the interface scene.
class HudDisplay : public OverlayRoot {
public:
    // For developers: without the first, no HUD shows.
    static bool DisplayHud() { return Shared<Settings>().displayHud; }
    static void SetDisplayHud(bool display) { Shared<Settings>().displayHud = display; }
    static bool DisplayDebugHud() { return Shared<Settings>().displayDebugHud; }
    static void SetDisplayDebugHud(bool display) { Shared<Settings>().displayDebugHud = display; }

    void ShowHUD();
    void HideHud() { HudVisible(false); }
    void HudVisible(bool visible);

    void Trigger_HeadStartActivated();
    void Trigger_SuperHeadStartActivated();

protected:
    void OnStart() override;

private:
    struct Settings {
        bool displayHud = true, displayDebugHud = true;
    };
    ENUMERATION(State, RequireCountDown, InRun, MakingWayForBoss)

    Routine OpenAtStartLine();
    void MakeWayForBoss();
    void ReturnFromBoss();

    void Event_OnNewGameStarted();
    void Event_ResetGameState(AppMode);
    void Event_StartGameState(AppMode mode);
    void Event_OnZoltDeath(std::string_view) { HideHud(); }
    void Event_OnBossBattlePhaseStart(int phase);

    State m_HUDstate = State::RequireCountDown;
    bool m_isNewGame = false; // the next showing is a run's first

    DESCRIBE(HudDisplay, OverlayRoot, Trigger_HeadStartActivated, Trigger_SuperHeadStartActivated)
};
