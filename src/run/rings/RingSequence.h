#pragma once
#include "core/Engine.h"

struct EventName;
struct RingID;

// The rings of one gameplay template, or the rings lost in one stumble. Owned by the RingGenerator.
class RingSequence : public Tracked {
public:
    static constexpr int DefaultSequenceLength = 10;
    static constexpr std::uint32_t NoStreak = 0;

    struct Ring {
        void Magnetise();

        bool occupied = false;
        bool collected = false;       // true after the ring is collected, until its pick-up effect is played
        bool forceCollection = false; // true when a ring pulled by a magnet must be collected now
        bool isMagnetised = false;
        float magnetismTime = 0;
        Ref<Object> owningObject; // when this object is destroyed, the ring disappears, unless a magnet pulls it
        Vector3 position;
        Vector3 localPosition; // position relative to owningObject, before a magnet pulls the ring
        Quaternion orientation = noRotation;
        Vector3 floorPosition, floorUp;
        std::uint32_t substreaks = NoStreak; // one bit for each substreak (path of rings) that contains this ring
    };

    explicit RingSequence(bool reserved) : RingSequence(DefaultSequenceLength, reserved) {}
    RingSequence(int capacity, bool reserved) : m_rings(capacity), m_reserved(reserved) {}

    // Returns an invalid ID if the sequence is full.
    RingID AddRing(Vector3 position, Quaternion orientation, Vector3 floorPosition, Vector3 floorUp,
                   Ref<Object> owningObject, std::uint32_t substreaks, float trackPosition);
    void OnFinishedAddingRings();
    void Reset();
    // Removes rings whose owning object has been destroyed, except those that a magnet pulls. Raises
    // "OnRingStreakMissed" when the runner has passed all rings without completing a streak.
    void Update(float runnerTrackPosition);

    void RegisterCollection(Ring& ring);
    // Resets RingsCollected() and StreakCompleted(). Call this after the effects of all collected rings have been
    // played.
    void ClearCollection();
    // Raises the event `name`. Its arguments are the number of rings, and the track positions of the first and the last
    // ring.
    void GenerateStreakEvent(EventName name) const;

    // All rings added since the last reset, including collected ones.
    std::span<Ring> Rings() { return std::span(m_rings).first(m_length); }
    std::span<const Ring> Rings() const { return std::span(m_rings).first(m_length); }
    Ring* GetRing(int index) { return index >= 0 && index < Capacity() ? &m_rings[index] : nullptr; }
    int Length() const { return m_length; }
    int Capacity() const { return int(m_rings.size()); }
    // Increases each time Reset() removes the rings. The RingIDs of the removed rings are then invalid.
    int Generation() const { return m_generation; }

    bool RingsAvailable() const { return m_ringCount > 0; }
    bool RingsCollected() const { return m_ringCollected; }
    bool StreakCompleted() const { return m_streakCompleted; }
    bool StreakMissed() const { return m_streakMissed; }
    bool Reserved() const { return m_reserved; }
    bool IsIdleGameplaySequence() const { return !m_reserved && !RingsAvailable(); }
    // Lost rings can't be collected.
    bool Collectable() const { return !m_reserved; }
    // Checks roughly whether rings are within this distance of the point. Lost rings always count as near.
    bool IsNear(Vector3 point, float squaredDistance) const;

private:
    static constexpr float beyondAllTrack = 100000000;

    std::vector<Ring> m_rings;
    const bool m_reserved; // true if the sequence is for rings lost in a stumble
    // m_length counts all rings added since the last reset, m_ringCount only those that are still on the track.
    int m_length = 0, m_ringCount = 0, m_generation = 0;
    bool m_ringCollected = false;

    std::array<int, 32> m_substreakCounts{}; // for each substreak, the number of rings that are not collected yet
    bool m_streakCompleted = false, m_everCompleted = false, m_streakMissed = false;

    float m_firstRingTrackPosition = beyondAllTrack, m_lastRingTrackPosition = 0;
    Vector3 m_centre;
    float m_squaredRadius = 0;
};

// Identifies one ring. Becomes invalid when the sequence is reset, because another ring may use the same slot
// afterwards.
struct RingID {
    static RingID Invalid() { return {}; }
    bool IsValid() const { return sequence && sequence->Generation() == generation; }
    RingSequence::Ring& GetRing() const { return *sequence->GetRing(slot); }

    Ref<RingSequence> sequence;
    int slot = 0, generation = 0;
};
