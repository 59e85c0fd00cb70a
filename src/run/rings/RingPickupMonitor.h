#pragma once
#include "core/systems/MonoSingleton.h"
#include "run/track/entities/TrackInfo.h"

class RingGenerator;
struct MovementInfo;

// Collects the rings that the runner touches or attracts. Once per frame, adds them to the RingStorage, together with
// the rings from capsules and springs. Lives in the game scene.
class RingPickupMonitor : public MonoSingleton<RingPickupMonitor> {
public:
    // Adds rings to the rings that the runner holds. Raises "OnRingPickupActivated" if `fromPickup` is true, which
    // means that they come from a capsule.
    void PickupRings(int rings, bool fromPickup);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void Event_OnNewGameStarted() { m_pickupCount = 0; }
    void OnZoltMovement(const MovementInfo& info);
    int CollectArrivedRings() const;
    void CommitRingPickups(int count);

    // A ring is collected if it is at most this far ahead of, above or below the runner.
    float m_maximumCollectionRange = 1.5f;

    int m_pickupCount = 0;
    Ref<RingGenerator> m_ringGenerator;
    TrackInfo::Entities m_ringsInReach;

    DESCRIBE(RingPickupMonitor, MonoSingleton<RingPickupMonitor>, m_maximumCollectionRange)
};
