#pragma once
#include "app/modes/GameState.h"
#include "app/stacks/OverlayRoot.h"

// The overlay on which the pieces of the HUD lie. It opens when the runner has left the start, which gives him his full
// speed ("OnNewGameHudShown"), and makes way for pages and for a death. Lives in the interface scene.
// Stand-in: it knows of no bosses, no tutorial and no head starts.
class HudDisplay : public OverlayRoot {
public:
    void ShowHUD() { HudVisible(true); }
    void HideHud() { HudVisible(false); }
    void HudVisible(bool visible);

protected:
    void OnStart() override;

private:
    Routine OpenAtStartLine();

    void Event_OnNewGameStarted();
    void Event_ResetGameState(GameState::Mode);
    void Event_StartGameState(GameState::Mode mode);
    void Event_OnZoltDeath(const std::string&) { HideHud(); }

    bool m_pastStartLine = false;

    DESCRIBE(HudDisplay, OverlayRoot)
};
