#pragma once
#include "core/systems/MonoSingleton.h"
#include "run/track/objects/SpringTV.h"

// The gauge of the boost. Rings fill it; full, it lets the player boost, and burns down meanwhile. The VriskMonitor
// and the HUD follow its events. One for the whole game; lives in the game scene.
class VriskMeter : public MonoSingleton<VriskMeter> {
public:
    float Value() const { return m_visibleValue; } // 0 to 1
    void SetValue(float value) { m_visibleValue = value; }
    void IncreaseVriskValue(float amount) { m_destinationTargetValue = Clamp01(m_destinationTargetValue + amount); }
    // Rings that have gone into it since the last spring.
    int IncrementedRings() const { return m_incrementedRings; }
    float IncreasePerRingFor(int level) const;

    // Both are false without a meter.
    static bool IsVrisking() { return NotNull() && Instance()->m_vrisking; }
    static bool RequestingVrisk() { return NotNull() && Instance()->m_vriskRequest; }

    bool CanVriskMeterBeTriggered() const;
    // The HUD's button. The boost starts in the meter's next step.
    void Trigger_VriskMeterSelected();

    // For developers: it fills in a second, without rings.
    bool AutoFillByTime() const { return m_autoFillByTime; }
    void SetAutoFillByTime(bool on) { m_autoFillByTime = on; }

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void TriggerVrisk(bool allowed);
    void StartVrisk();
    void UpdateRingCollection();
    void AddRings(int count);
    void UpdateBurnDown();
    void UpdateToTarget();

    void ClearRequest() { m_vriskRequest = false; }
    void Event_OnZoltDeath(std::string_view) { ClearRequest(); }
    void Event_OnNewGameStarted();
    void Event_OnSpringStart(SpringTV::Type type);
    void Event_OnSpringEnd();
    void Event_OnAutoFillEnabled() { m_autoFill = true; }
    void Event_OnAutoFillDisabled() { m_autoFill = false; }
    void Event_OnVriskAutoTrigger() { TriggerVrisk(CanVriskMeterBeTriggered()); }
    void Event_InstantVrisk();
    void Event_OnPowerpillCollected();
    void Event_OnBossBattlePhaseStart(int phase);

    std::vector<float> m_perRingPickUpValue; // by the level of VriskLength
    float m_warnPercentage = 0.3f;

    // Filling: the visible value follows the target
    float m_visibleValue = 0, m_destinationTargetValue = 0;
    int m_previousRingCount = 0, m_incrementedRings = 0;
    bool m_autoFill = false, m_autoFillByTime = false, m_filledEventFired = false;

    // Burning
    bool m_vriskRequest = false, m_vrisking = false, m_nearlyFinished = false;
    float m_burnDownRate = 1; // a second
    bool m_springFlying = false, m_springPaused = false;

    DESCRIBE(VriskMeter, MonoSingleton<VriskMeter>, m_perRingPickUpValue, m_warnPercentage, Trigger_VriskMeterSelected)
};
