#pragma once
#include "common/AppModes.h"
#include "run/rings/RingSequence.h"
#include "run/track/generation/TrackGenerator.h"

// Owns all rings, in a fixed number of sequences. A few sequences are reserved for rings that are lost in a stumble.
// Lives in the game scene.
class RingGenerator : public Component {
public:
    static constexpr int ReservedSequences = 3;

    // Returns an empty sequence for rings on the track. Returns null if all sequences are in use.
    Ref<RingSequence> GetFreeSequence();
    // Gives each caller a separate RingSequence for rings lost in a stumble. Returns null when none is left.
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

    // All rings. The sequences from index m_maximumSequenceList on are for rings lost in a stumble.
    std::vector<std::unique_ptr<RingSequence>> m_ringSequences;
    int m_reservedSequences = 0; // how many sequences GetReservedSequence has returned

    DESCRIBE(RingGenerator, Component, m_maximumSequenceList, m_maximumSequenceLength, m_spaceBetweenRings,
             m_ringHeightOffset)
};
