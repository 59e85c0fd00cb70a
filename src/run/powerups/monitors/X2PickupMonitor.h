#pragma once
#include "run/powerups/monitors/PickupMonitor.h"

// Times the double score, which nothing pauses. One for the whole game; lives in the game scene.
class X2PickupMonitor : public MonoSingleton<X2PickupMonitor, PickupMonitor> {
public:
    static bool IsPickupActive() { return NotNull() && Instance()->IsRunning(); }
    void Deactivate() { End(); }

private:
    const Kind& GetKind() const override;

    DESCRIBE(X2PickupMonitor, PickupMonitor)
};
