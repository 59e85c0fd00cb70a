#pragma once
#include "run/powerups/monitors/PickupMonitor.h"

// Timer of the double score. Never paused, unlike the timers of the other power-ups. The only X2PickupMonitor is in the
// game scene.
class X2PickupMonitor : public MonoSingleton<X2PickupMonitor, PickupMonitor> {
public:
    static bool IsPickupActive() { return NotNull() && Instance()->IsRunning(); }
    void Deactivate() { End(); }

private:
    const Kind& GetKind() const override;

    DESCRIBE(X2PickupMonitor, PickupMonitor)
};
