#pragma once
#include "common/AppModes.h"
#include "shell/stacks/OverlayRoot.h"

// The overlay that contains the HUD. Opens when the runner passes the start line. Hidden behind pages, after a death
// and during close-ups of a boss.
class HudDisplay : public OverlayRoot {
public:
    // Debug option: if false, no HUD is shown.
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
    bool m_isNewGame = false; // true from the start of a run until the HUD is first shown

    DESCRIBE(HudDisplay, OverlayRoot, Trigger_HeadStartActivated, Trigger_SuperHeadStartActivated)
};
