#include "run/rings/RingSequence.h"
#include "common/events/EventDispatch.h"
#include "progress/stats/PlayerStats.h"
#include <bit>

namespace {

template <class Visit> void ForEachSubstreak(std::uint32_t mask, const Visit& visit) {
    for (; mask != 0; mask &= mask - 1) visit(std::countr_zero(mask));
}

}

void RingSequence::Ring::Magnetise() {
    isMagnetised = true;
    magnetismTime = 0;
}

RingID RingSequence::AddRing(Vector3 position, Quaternion orientation, Vector3 floorPosition, Vector3 floorUp,
                             Ref<Object> owningObject, std::uint32_t substreaks, float trackPosition) {
    if (m_length == Capacity()) return RingID::Invalid();
    m_rings[m_length] = {.occupied = true,
                         .owningObject = owningObject,
                         .position = position,
                         .localPosition = owningObject->ToLocal(position),
                         .orientation = orientation,
                         .floorPosition = floorPosition,
                         .floorUp = floorUp,
                         .substreaks = substreaks};
    ++m_ringCount;
    ForEachSubstreak(substreaks, [this](int id) { ++m_substreakCounts[id]; });
    m_firstRingTrackPosition = std::min(m_firstRingTrackPosition, trackPosition);
    m_lastRingTrackPosition = std::max(m_lastRingTrackPosition, trackPosition);
    return {this, m_length++, m_generation};
}

void RingSequence::OnFinishedAddingRings() {
    if (m_length == 0) return;
    Vector3 sum;
    for (const Ring& ring : Rings()) sum += ring.position;
    m_centre = sum / float(m_length);
    for (const Ring& ring : Rings())
        m_squaredRadius = std::max(m_squaredRadius, SquaredLength(ring.position - m_centre));
}

void RingSequence::Reset() {
    if (m_length == 0) return;
    for (Ring& ring : Rings()) ring.occupied = false;
    ++m_generation;
    m_length = m_ringCount = 0;
    m_ringCollected = m_streakCompleted = m_everCompleted = m_streakMissed = false;
    m_substreakCounts = {};
    m_firstRingTrackPosition = beyondAllTrack;
    m_lastRingTrackPosition = m_squaredRadius = 0;
    m_centre = {};
}

void RingSequence::Update(float runnerTrackPosition) {
    if (m_reserved || !RingsAvailable()) return;
    for (Ring& ring : Rings()) {
        if (!ring.occupied || ring.isMagnetised || ring.owningObject) continue;
        ring.occupied = false;
        --m_ringCount;
    }
    if (m_everCompleted || m_streakMissed || runnerTrackPosition <= m_lastRingTrackPosition) return;
    m_streakMissed = true;
    GenerateStreakEvent("OnRingStreakMissed");
}

void RingSequence::RegisterCollection(Ring& ring) {
    ring.occupied = false;
    ring.collected = m_ringCollected = true;
    --m_ringCount;
    ForEachSubstreak(ring.substreaks, [this](int id) {
        if (--m_substreakCounts[id] == 0) m_streakCompleted = m_everCompleted = true;
    });
    PlayerStats::UpdateDistanceToCurrent(PlayerStats::DistanceNames::DistanceLastPickedRing);
}

void RingSequence::ClearCollection() {
    for (Ring& ring : Rings()) ring.collected = false;
    m_ringCollected = m_streakCompleted = false;
}

void RingSequence::GenerateStreakEvent(EventName name) const {
    EventDispatch::GenerateEvent(name, m_length, m_firstRingTrackPosition, m_lastRingTrackPosition);
}

bool RingSequence::IsNear(Vector3 point, float squaredDistance) const {
    return m_reserved || SquaredLength(point - m_centre) - m_squaredRadius <= squaredDistance;
}
