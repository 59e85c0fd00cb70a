#pragma once
#include "run/powerups/monitors/RushMonitor.h"

// Begins and ends the runner's boosts. A boost ends once the boost meter is empty and no gap is near.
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
