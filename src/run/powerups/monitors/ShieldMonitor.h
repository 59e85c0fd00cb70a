#pragma once
#include "run/powerups/monitors/PickupMonitor.h"

// Times the shield, which takes one hit for the runner. One for the whole game; lives in the game scene.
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
