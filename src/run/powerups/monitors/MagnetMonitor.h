#pragma once
#include "run/powerups/monitors/PickupMonitor.h"

// Timer of the magnet, which pulls rings and pick-ups to the runner. The only MagnetMonitor is in the game scene.
class MagnetMonitor : public MonoSingleton<MagnetMonitor, PickupMonitor> {
public:
    static bool IsMagnetised() { return NotNull() && Instance()->IsRunning(); }
    // True while rings are pulled to the runner, by the magnet, a boost or a head start.
    static bool IsRunnerAttracting();
    void EndMagnet() { End(); }

protected:
    void OnStart() override;

private:
    const Kind& GetKind() const override;
    bool IsPaused() const override;
    void Event_OnZoltStumble();

    DESCRIBE(MagnetMonitor, PickupMonitor)
};
