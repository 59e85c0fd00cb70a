#pragma once
#include "app/stacks/OverlayRoot.h"

// The overlay with the score and the pause button. The score stays through pauses and revives, to the end of the run.
// Stand-in: it has no counters for star rings, gems and cards.
class HudTopBarOverlay : public OverlayRoot {
public:
    void Action_PauseGame();

protected:
    void OnStart() override;

private:
    void Event_PrepareHudNewGame();
    void Event_OnHudVisible(bool visible) { m_pauseButton->SetActive(visible); }

    Ref<Object> m_pauseButton; // authored

    DESCRIBE(HudTopBarOverlay, OverlayRoot, m_pauseButton, Action_PauseGame)
};
