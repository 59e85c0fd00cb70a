#pragma once
#include "core/systems/MonoSingleton.h"
#include "run/track/entities/TrackInfo.h"

class RingGenerator;
struct MovementInfo;

// Gathers the rings of a frame and hands them to the RingStorage: those that the runner touches or draws to him, and
// those from capsules and dances.
// One for the whole game; lives in the game scene.
class RingPickupMonitor : public MonoSingleton<RingPickupMonitor> {
public:
    // Those from a pick-up are announced with "OnRingPickupActivated".
    void PickupRings(int rings, bool fromPickup);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void Event_OnNewGameStarted() { m_pickupCount = 0; }
    void OnZoltMovement(const MovementInfo& info);
    int CollectArrivedRings() const;
    void CommitRingPickups(int count);

    float m_maximumCollectionRange = 1.5f; // ahead, up and down

    int m_pickupCount = 0;
    Ref<RingGenerator> m_ringGenerator;
    TrackInfo::Entities m_ringsInReach;

    DESCRIBE(RingPickupMonitor, MonoSingleton<RingPickupMonitor>, m_maximumCollectionRange)
};
