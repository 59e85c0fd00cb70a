#pragma once
#include "core/systems/MonoSingleton.h"

namespace engine {
class Animator;
class Image;
class SoundClip;
}
class QVSlideAnimator;

// The bar of the boost, which becomes its button when it is full. It stays out of sight during the offer of a head
// start, springs, bosses and pauses, of which the HudContentKanvu tells it. Lives on the HUD.
class HudContent_VriskMeterKanvu : public MonoSingleton<HudContent_VriskMeterKanvu> {
public:
    void Initialise(bool powerUpsAvailable);
    void Show();
    void Hide();
    void ShowWhenAllowed() { m_run.vriskBarShowDue = true; }
    bool ShouldShowVriskMeter() const;
    bool ShouldShowVriskReadyAlert() const;
    void UpdateMeterBar(float progress);

    void OnPreRunDone() { m_run.vriskBarShowDue = m_run.donePreRun = true; }
    void OnSpringStart();
    void OnSpringDescent() { m_run.bankingOrDancing = false; }
    void OnSpringEnd();
    void OnBossBattlePhaseStart(int phase);

    bool VriskButtonActive() const { return m_run.filled; }
    Vector2 ManaTargetPosition() const; // where the fill ends
    void Trigger_VriskMeterSelected();
    void Trigger_DebugVriskFilled();

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    struct Run {
        bool visible = false, filled = false, vrisking = false;
        bool vriskBarShowDue = false, vriskReadyAlertDue = false;
        bool donePreRun = false, flying = false, bankingOrDancing = false, fightingBoss = false;
    };

    void ShowAsFull(bool full) const;
    void ShowReadyAlert();
    void RestoreLook();

    void Event_OnVriskMeterFilled();
    void Event_OnVriskMeterTriggered(bool accepted);
    void Event_OnVriskStarted(float /*value*/) { m_run.vrisking = true; }
    void Event_OnVriskFinished() { m_run.vrisking = false; }

    // Authored
    Ref<Image> m_vriskFillDisplay;
    Ref<Animator> m_vriskBarAnimator; // triggers "ready" and "used"
    Ref<QVSlideAnimator> m_showVriskMeterTrigger;
    Ref<SoundClip> m_vriskMeterBlockedAudio;
    std::vector<Ref<Object>> m_vriskEnabled; // on while it is full
    Ref<Object> m_vriskDisabled;
    std::string m_vriskReadyOverlayID = "s_overlay_vrisk_ready"; // its reference "VriskReady" takes the trigger "ready"

    Run m_run;

    DESCRIBE(HudContent_VriskMeterKanvu, MonoSingleton<HudContent_VriskMeterKanvu>, m_vriskFillDisplay,
             m_vriskBarAnimator, m_showVriskMeterTrigger, m_vriskMeterBlockedAudio, m_vriskEnabled, m_vriskDisabled,
             m_vriskReadyOverlayID, VriskButtonActive, ManaTargetPosition, Trigger_VriskMeterSelected,
             Trigger_DebugVriskFilled)
};
