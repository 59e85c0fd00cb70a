#include "run/rings/RingGenerator.h"
#include "common/events/EventDispatch.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

REGISTER_TYPE(RingGenerator);

void RingGenerator::OnCreate() {
    for (int i = 0; i < m_maximumSequenceList + ReservedSequences; ++i)
        m_ringSequences.push_back(std::make_unique<RingSequence>(m_maximumSequenceLength, i >= m_maximumSequenceList));

    EventDispatch::RegisterInterest("ResetGameState", this, &RingGenerator::Event_ResetGameState,
                                    EventDispatch::Priority::Lowest);
    EventDispatch::RegisterInterest("RequestNewTrackMidGame", this, &RingGenerator::Event_RequestNewTrackMidGame);
    EventDispatch::RegisterInterest("ResetTrackState", this, &RingGenerator::ClearAllRings);
}

void RingGenerator::OnUpdate() {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    if (!runner) return;
    for (const auto& sequence : m_ringSequences) sequence->Update(runner->TrackPosition());
}

Ref<RingSequence> RingGenerator::GetFreeSequence() {
    const auto idle = std::ranges::find_if(m_ringSequences, &RingSequence::IsIdleGameplaySequence);
    if (idle == m_ringSequences.end()) return {};
    (*idle)->Reset();
    return idle->get();
}

Ref<RingSequence> RingGenerator::GetReservedSequence() {
    if (m_reservedSequences == ReservedSequences) return {};
    return m_ringSequences[m_maximumSequenceList + m_reservedSequences++].get();
}

void RingGenerator::ClearAllRings() {
    for (const auto& sequence : m_ringSequences) sequence->Reset();
}
