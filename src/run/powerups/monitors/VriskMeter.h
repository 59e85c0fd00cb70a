#pragma once
#include "core/systems/MonoSingleton.h"
#include "run/track/objects/SpringTV.h"

// The boost meter, which is filled by rings. When it is full, the player can start a boost, which empties it.
class VriskMeter : public MonoSingleton<VriskMeter> {
public:
    float Value() const { return m_visibleValue; } // 0 to 1
    void SetValue(float value) { m_visibleValue = value; }
    void IncreaseVriskValue(float amount) { m_destinationTargetValue = Clamp01(m_destinationTargetValue + amount); }
    // Number of rings added to the meter since the last spring jump.
    int IncrementedRings() const { return m_incrementedRings; }
    float IncreasePerRingFor(int level) const;

    // True during a boost.
    static bool IsVrisking() { return NotNull() && Instance()->m_vrisking; }
    static bool RequestingVrisk() { return NotNull() && Instance()->m_vriskRequest; }

    bool CanVriskMeterBeTriggered() const;
    // Starts a boost at the meter's next update, if that is possible. Called by the boost button in the HUD.
    void Trigger_VriskMeterSelected();

    // Debug option: the meter fills in one second, without rings.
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

    // Fraction of the boost meter that one ring fills. Indexed by the level of the upgrade VriskLength.
    std::vector<float> m_perRingPickUpValue;
    float m_warnPercentage = 0.3f;

    // How full the meter looks, and the value to which it rises (0 to 1)
    float m_visibleValue = 0, m_destinationTargetValue = 0;
    int m_previousRingCount = 0, m_incrementedRings = 0;
    bool m_autoFill = false, m_autoFillByTime = false, m_filledEventFired = false;

    bool m_vriskRequest = false, m_vrisking = false, m_nearlyFinished = false;
    float m_burnDownRate = 1; // fraction of the boost meter that a boost uses per second
    bool m_springFlying = false, m_springPaused = false;

    DESCRIBE(VriskMeter, MonoSingleton<VriskMeter>, m_perRingPickUpValue, m_warnPercentage, Trigger_VriskMeterSelected)
};
