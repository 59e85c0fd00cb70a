#pragma once
#include "common/AppModes.h"
#include "run/rings/RingSequence.h"
#include "run/track/generation/TrackGenerator.h"

// Owns all rings: a fixed number of sequences for the track's templates, and a few more for the rings of a stumble.
// One for the whole game; lives on the ring object of the game scene.
class RingGenerator : public Component {
public:
    static constexpr int ReservedSequences = 3;

    // An empty one; none while all hold rings.
    Ref<RingSequence> GetFreeSequence();
    // Each is handed out once.
    Ref<RingSequence> GetReservedSequence();
    std::span<const std::unique_ptr<RingSequence>> GetSequences() const { return m_ringSequences; }
    void ClearAllRings();

    int MaximumSequenceLength() const { return m_maximumSequenceLength; }
    float SpaceBetweenRings() const { return m_spaceBetweenRings; }
    float RingHeightOffset() const { return m_ringHeightOffset; }

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void Event_ResetGameState(AppMode) { ClearAllRings(); }
    void Event_RequestNewTrackMidGame(const TrackGenerator::MidGameNewTrackRequest&) { ClearAllRings(); }

    int m_maximumSequenceList = 5, m_maximumSequenceLength = 20;
    float m_spaceBetweenRings = 2, m_ringHeightOffset = 0.8f;

    std::vector<std::unique_ptr<RingSequence>> m_ringSequences; // the reserved ones last
    int m_reservedSequences = 0;                                // handed out so far

    DESCRIBE(RingGenerator, Component, m_maximumSequenceList, m_maximumSequenceLength, m_spaceBetweenRings,
             m_ringHeightOffset)
};
