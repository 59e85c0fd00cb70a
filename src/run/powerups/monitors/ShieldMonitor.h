#pragma once
#include "run/powerups/monitors/PickupMonitor.h"

// Timer of the shield, which protects the runner from one hit. The only ShieldMonitor is in the game scene.
class ShieldMonitor : public MonoSingleton<ShieldMonitor, PickupMonitor> {
public:
    static bool IsShielded() { return NotNull() && Instance()->IsRunning(); }
    void EndShielding() { End(); }

protected:
    void OnStart() override;

private:
    const Kind& GetKind() const override;
    bool IsPaused() const override;

    DESCRIBE(ShieldMonitor, PickupMonitor)
};
