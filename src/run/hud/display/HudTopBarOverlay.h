#pragma once
#include "shell/stacks/OverlayRoot.h"

// The overlay with the score, the counters of what the player owns, and the pause button. Stays open during pauses,
// revives and boss battles, until the end of the run.
class HudTopBarOverlay : public OverlayRoot {
public:
    static constexpr std::string_view OverlayID = "TopHudBarOverlay";

    std::string StarRingsText() const;
    void Action_PauseGame();

protected:
    void OnStart() override;

private:
    void Event_PrepareHudNewGame();
    void Event_OnHudVisible(bool visible);
    void Event_PauseGameState(bool paused);
    void Event_OnBossBattlePhaseStart(int phase);

    Ref<Object> m_pauseButton;

    DESCRIBE(HudTopBarOverlay, OverlayRoot, m_pauseButton, StarRingsText, Action_PauseGame)
};
