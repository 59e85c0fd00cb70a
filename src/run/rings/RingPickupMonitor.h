#pragma once
#include "core/systems/MonoSingleton.h"

// Gathers the rings of a frame, from the track, from capsules and from dances, until the RingStorage counts them.
// One for the whole game; lives in the game scene.
class RingPickupMonitor : public MonoSingleton<RingPickupMonitor> {
public:
    // Those from a pick-up are announced with "OnRingPickupActivated".
    void PickupRings(int rings, bool fromPickup);
    int GetPickupCount() const { return m_pickupCount; }
    void ResetPickupCount() { m_pickupCount = 0; }

protected:
    void OnStart() override;

private:
    int m_pickupCount = 0;

    DESCRIBE(RingPickupMonitor, MonoSingleton<RingPickupMonitor>)
};
