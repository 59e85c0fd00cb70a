#include "run/rings/RingPickupMonitor.h"
#include "common/events/EventDispatch.h"

REGISTER_TYPE(RingPickupMonitor);

void RingPickupMonitor::OnStart() {
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &RingPickupMonitor::ResetPickupCount);
}

void RingPickupMonitor::PickupRings(int rings, bool fromPickup) {
    m_pickupCount += rings;
    if (fromPickup && rings != 0) EventDispatch::GenerateEvent("OnRingPickupActivated", rings);
}
