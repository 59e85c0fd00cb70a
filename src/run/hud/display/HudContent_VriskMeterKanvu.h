#pragma once
#include "core/systems/MonoSingleton.h"

namespace engine {
class Animator;
class Image;
class SoundClip;
}
class QVSlideAnimator;

// The bar of the boost meter in the HUD. Becomes the boost button when the meter is full.
class HudContent_VriskMeterKanvu : public MonoSingleton<HudContent_VriskMeterKanvu> {
public:
    void Initialise(bool powerUpsAvailable);
    void Show();
    void Hide();
    void ShowWhenAllowed() { m_run.vriskBarShowDue = true; }
    bool ShouldShowVriskMeter() const;
    bool ShouldShowVriskReadyAlert() const { return !m_run.fightingBoss && !m_run.bankingOrDancing && !m_run.flying; }
    void UpdateMeterBar(float progress);

    void OnPreRunDone() { m_run.vriskBarShowDue = m_run.donePreRun = true; }
    void OnSpringStart();
    void OnSpringDescent() { m_run.bankingOrDancing = false; }
    void OnSpringEnd();
    void OnBossBattlePhaseStart(int phase);

    bool VriskButtonActive() const { return m_run.filled; }
    Vector2 ManaTargetPosition() const; // offset from the start of the bar to the end of its filled part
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

    Ref<Image> m_vriskFillDisplay;
    Ref<Animator> m_vriskBarAnimator; // needs the animation triggers "ready" and "used"
    Ref<QVSlideAnimator> m_showVriskMeterTrigger;
    Ref<SoundClip> m_vriskMeterBlockedAudio;
    std::vector<Ref<Object>> m_vriskEnabled; // shown while the boost meter is full
    Ref<Object> m_vriskDisabled;
    std::string m_vriskReadyOverlayID = "s_overlay_vrisk_ready";

    Run m_run;

    DESCRIBE(HudContent_VriskMeterKanvu, MonoSingleton<HudContent_VriskMeterKanvu>, m_vriskFillDisplay,
             m_vriskBarAnimator, m_showVriskMeterTrigger, m_vriskMeterBlockedAudio, m_vriskEnabled, m_vriskDisabled,
             m_vriskReadyOverlayID, VriskButtonActive, ManaTargetPosition, Trigger_VriskMeterSelected,
             Trigger_DebugVriskFilled)
};
