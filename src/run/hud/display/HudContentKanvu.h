#pragma once
#include "core/systems/MonoSingleton.h"
#include "run/hud/rings/HudContent_RingBanking.h"
#include "run/hud/rings/TemporaryInventoryController.h"
#include "run/track/objects/SpringTV.h"

// Starts the banking and opens the dance's overlay at every spring, and keeps their flying rings off the pages.
// Lives on the HUD.
// Stand-in: there are no overlays for the time before a run, for bosses and for the tutorial.
class HudContentKanvu : public MonoSingleton<HudContentKanvu> {
public:
    void ShowGestureOverlay();
    void HideGestureOverlay();

protected:
    void OnStart() override;

private:
    void Event_OnSpringStart(SpringTV::Type);
    void Event_OnSpringDescent(float) { HideGestureOverlay(); }
    void Event_PauseGameState(bool paused);
    void Event_RunEnded();

    // Authored
    std::string m_danceGesturesOverlayID = "s_overlay_dance_gestures";
    Ref<HudContent_RingBanking> m_ringBanking;
    Ref<TemporaryInventoryController> m_temporaryInventoryController;

    DESCRIBE(HudContentKanvu, MonoSingleton<HudContentKanvu>, m_danceGesturesOverlayID, m_ringBanking,
             m_temporaryInventoryController)
};
