#pragma once
#include "core/Engine.h"

struct EventName;
struct RingID;

// The rings of one template, or of one stumble. Rings are no scene objects but slots in here. Those that lie along one
// path form a substreak, which is completed when its last ring is taken. The RingGenerator owns all sequences.
class RingSequence : public Tracked {
public:
    static constexpr int DefaultSequenceLength = 10;
    static constexpr std::uint32_t NoStreak = 0;

    struct Ring {
        void Magnetise();

        bool occupied = false;
        bool collected = false;       // until the renderer has shown it
        bool forceCollection = false; // it has flown to the runner
        bool isMagnetised = false;
        float magnetismTime = 0;
        Ref<Object> owningObject; // the ring goes when this does
        Vector3 position;
        Vector3 localPosition; // where it was laid, in its owner's space
        Quaternion orientation = noRotation;
        Vector3 floorPosition, floorUp;
        std::uint32_t substreaks = NoStreak; // one bit each
    };

    explicit RingSequence(bool reserved) : RingSequence(DefaultSequenceLength, reserved) {}
    RingSequence(int capacity, bool reserved) : m_rings(capacity), m_reserved(reserved) {}

    // The answer is not valid if the sequence is full.
    RingID AddRing(Vector3 position, Quaternion orientation, Vector3 floorPosition, Vector3 floorUp,
                   Ref<Object> owningObject, std::uint32_t substreaks, float trackPosition);
    void OnFinishedAddingRings();
    void Reset();
    // Drops the rings whose owner has gone, and tells of a streak that the runner has passed by.
    void Update(float runnerTrackPosition);

    void RegisterCollection(Ring& ring);
    void ClearCollection(); // all that was collected has been shown
    // With the number of rings and the track positions of the first and the last.
    void GenerateStreakEvent(EventName name) const;

    // All that were added since the last reset, taken ones too.
    std::span<Ring> Rings() { return std::span(m_rings).first(m_length); }
    std::span<const Ring> Rings() const { return std::span(m_rings).first(m_length); }
    Ring* GetRing(int index) { return index >= 0 && index < Capacity() ? &m_rings[index] : nullptr; }
    int Length() const { return m_length; }
    int Capacity() const { return int(m_rings.size()); }
    int Generation() const { return m_generation; } // counts the resets

    bool RingsAvailable() const { return m_ringCount > 0; }
    bool RingsCollected() const { return m_ringCollected; }
    bool StreakCompleted() const { return m_streakCompleted; }
    bool StreakMissed() const { return m_streakMissed; }
    bool Reserved() const { return m_reserved; }
    bool IsIdleGameplaySequence() const { return !m_reserved && !RingsAvailable(); }
    // A reserved sequence belongs to a stumble: its rings fly about, and nobody can take them.
    bool Collectable() const { return !m_reserved; }
    // Whether a ring may lie within this distance of the point.
    bool IsNear(Vector3 point, float distance) const;

private:
    static constexpr float beyondAllTrack = 100000000;

    std::vector<Ring> m_rings;
    const bool m_reserved;
    int m_length = 0, m_ringCount = 0, m_generation = 0;
    bool m_ringCollected = false;

    std::array<int, 32> m_substreakCounts{}; // rings left in each
    bool m_streakCompleted = false, m_everCompleted = false, m_streakMissed = false;

    float m_firstRingTrackPosition = beyondAllTrack, m_lastRingTrackPosition = 0;
    Vector3 m_centre;
    float m_squaredRadius = 0;
};

// Names one ring. It names none once its sequence has been reset, so never the next ring in the same slot.
struct RingID {
    static RingID Invalid() { return {}; }
    bool IsValid() const { return sequence && sequence->Generation() == generation; }
    RingSequence::Ring& GetRing() const { return *sequence->GetRing(slot); }

    Ref<RingSequence> sequence;
    int slot = 0, generation = 0;
};
