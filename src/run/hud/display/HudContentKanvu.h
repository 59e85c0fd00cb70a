#pragma once
#include "common/AppModes.h"
#include "core/systems/MonoSingleton.h"
#include "run/track/objects/SpringType.h"

class HudContent_HintBox;
class TemporaryInventoryController;

// Controls the HUD: opens and closes its overlays, resets its parts for each run, and notifies them of springs, bosses
// and pauses.
class HudContentKanvu : public MonoSingleton<HudContentKanvu> {
public:
    void ShowGestureOverlay();
    void HideGestureOverlay();

protected:
    void OnStart() override;

private:
    static constexpr float WaitForTransitionStartDelay = 1;

    Routine ShowPreRunOverlaySoon();
    void HidePreRunOverlay();
    void HideHintBox() const;
    void CloseOverlays();

    void Event_OnNewGameStarted();
    void Event_PreRunRotationFinished();
    void Event_PrepareHudNewGame();
    void Event_OnNewGameHudShown();
    void Event_OnSpringStart(SpringType);
    void Event_OnSpringDescent(float /*time*/);
    void Event_OnSpringEnd();
    void Event_OnBossBattlePhaseStart(int phase);
    void Event_OnBossBattleEnd();
    void Event_OnPowerUpDisplayDone();
    void Event_HeadStartActivated(bool /*super*/);
    void Event_OnZoltDeath(std::string_view /*reason*/);
    void Event_PauseGameState(bool paused);
    void Event_ResetGameState(AppMode) { CloseOverlays(); }

    std::string m_preRunContentOverlayID = "s_overlay_pre_run", m_bossBattleContentOverlayID = "s_overlay_boss_battle";
    std::string m_tutorialGesturesOverlayID = "s_overlay_ftue_gestures",
                m_danceGesturesOverlayID = "s_overlay_dance_gestures";
    Ref<TemporaryInventoryController> m_temporaryInventoryController;
    Ref<HudContent_HintBox> m_springHintBox;

    bool m_beforeStartLine = false;
    Ref<Running> m_preRunWait;

    DESCRIBE(HudContentKanvu, MonoSingleton<HudContentKanvu>, m_preRunContentOverlayID, m_bossBattleContentOverlayID,
             m_tutorialGesturesOverlayID, m_danceGesturesOverlayID, m_temporaryInventoryController, m_springHintBox)
};
