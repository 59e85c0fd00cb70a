#include "run/rings/RingPickupMonitor.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "progress/wallets/RingStorage.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/rings/RingGenerator.h"
#include "run/rings/TrackRing.h"

REGISTER_TYPE(RingPickupMonitor);

void RingPickupMonitor::OnStart() {
    m_ringGenerator = Scene::FindFirst<RingGenerator>();
    Zolt::OnMovementCallback().Add(Bind<&RingPickupMonitor::OnZoltMovement>(this));
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &RingPickupMonitor::Event_OnNewGameStarted);
}

void RingPickupMonitor::PickupRings(int rings, bool fromPickup) {
    m_pickupCount += rings;
    if (fromPickup && rings != 0) EventDispatch::GenerateEvent("OnRingPickupActivated", rings);
}

void RingPickupMonitor::OnUpdate() {
    if (!AppModes::InGame()) return;
    CommitRingPickups(CollectArrivedRings());
    RingStorage::Tally(std::exchange(m_pickupCount, 0));
}

void RingPickupMonitor::OnZoltMovement(const MovementInfo& info) {
    const ZoltSplineTracker& runner = *Zolt::Tracker();
    if (runner.Contacts().GetIsGhosted()) return;
    runner.GetTrack()->Info().EntitiesInRange(info.prevTrackPosition, info.newTrackPosition + m_maximumCollectionRange,
                                              TrackEntity::Kind::Ring, info.lane, m_ringsInReach);
    int count = 0;
    for (const TrackInfo::Entity& entity : m_ringsInReach) {
        const auto* ring = dynamic_cast<const TrackRing*>(entity.get());
        if (!ring || !ring->IsValid()) continue;
        const RingID& id = ring->ID();
        if (std::abs(runner.GetObject().Position().y - id.GetRing().position.y) > m_maximumCollectionRange) continue;
        id.sequence->RegisterCollection(id.GetRing());
        ++count;
    }
    CommitRingPickups(count);
}

int RingPickupMonitor::CollectArrivedRings() const {
    int count = 0;
    for (const auto& sequence : m_ringGenerator->GetSequences()) {
        if (!sequence->Collectable()) continue;
        if (!sequence->RingsAvailable()) sequence->Reset();
        for (RingSequence::Ring& ring : sequence->Rings()) {
            if (!ring.occupied || !ring.forceCollection) continue;
            sequence->RegisterCollection(ring);
            ++count;
        }
    }
    return count;
}

void RingPickupMonitor::CommitRingPickups(int count) {
    if (count > 0) PickupRings(count, false);
}
