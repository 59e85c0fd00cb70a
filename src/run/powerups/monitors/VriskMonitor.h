#pragma once
#include "run/powerups/monitors/RushMonitor.h"

// Knows whether the runner boosts: from the VriskMeter's start, as soon as he is ready, to a safe place after the meter
// is empty. One for the whole game; lives in the game scene. Without it every answer is no.
class VriskMonitor : public MonoSingleton<VriskMonitor, RushMonitor> {
public:
    static bool IsVrisking() { return NotNull() && Instance()->IsRunning(); }
    static bool IsVriskNearlyFinished() { return NotNull() && Instance()->m_phase == Phase::NearlyFinished; }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void ClearRequests() override { m_requested = m_spent = false; }
    void Begin();
    void End();

    void Event_OnVriskStarted(float);
    void Event_OnVriskFinishingSoon();
    void Event_OnVriskFinished();

    bool m_requested = false, m_spent = false;

    DESCRIBE(VriskMonitor, RushMonitor)
};
