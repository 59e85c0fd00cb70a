#pragma once
#include "run/lanes/Track.h"
#include "support/RecordingHand.h"

// A player who knows the game, with the limits of a person: it sees a second ahead, has one thumb, and whatever it
// decides happens a quarter of a second later. It follows the rings, dances, boosts and fights bosses. Tests and
// benchmarks own one.
class Autopilot {
public:
    static constexpr float sight = 1, reactionTime = 0.25f; // seconds

    explicit Autopilot(RecordingHand& hand) : m_hand(hand) {}

    // Before every frame. Outside a run it does nothing.
    void Steer();

private:
    RecordingHand& m_hand;
    std::string_view m_decided; // a line of a touch script, or the name of a button
    double m_decidedAt = 0;
};
