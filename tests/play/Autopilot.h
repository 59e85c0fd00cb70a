#pragma once
#include "run/lanes/Track.h"
#include "support/RecordingHand.h"

// A player who knows the game, with the limits of a person: sees one second ahead, has one thumb, and reacts after a
// quarter of a second. Collects rings, swipes on springs, boosts and fights bosses. Tests and benchmarks own one.
class Autopilot {
public:
    static constexpr float sight = 1, reactionTime = 0.25f; // seconds

    explicit Autopilot(RecordingHand& hand) : m_hand(hand) {}

    // Call this before every frame. Does nothing outside a run.
    void Steer();

private:
    RecordingHand& m_hand;
    std::string_view m_decided; // a line of a touch script, or the name of a button
    double m_decidedAt = 0;
};
