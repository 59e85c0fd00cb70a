#pragma once
#include "play/Autopilot.h"

// A player who touches anything at any time: swipes, taps, drags, keys and the buttons of a run. To reach springs and
// boosts at all, the player leaves some seconds to the autopilot. After a while, the player gives up on each run. The
// random numbers are the player's own, so that only the touches influence the game.
class RandomPlayer {
public:
    RandomPlayer(RecordingHand& hand, int seed) : m_hand(hand), m_pilot(hand), m_chance(seed) {}
    virtual ~RandomPlayer() = default;

    // Call this before every frame.
    void Play();

protected:
    // Plays in menus and on pages, until the next run starts.
    virtual void PlayOutsideRuns();
    void TouchAnything();
    // Returns true about once in this number of seconds.
    bool OnceIn(float seconds) { return m_chance.NextDouble() * seconds < engine::Clock::UnscaledFrameTime(); }
    std::string AnyPlace();

    RecordingHand& m_hand;
    Autopilot m_pilot;
    engine::RandomGenerator m_chance;

private:
    void Stay(); // answers when the game asks whether to quit
    void PlayInMenu();
    void PlayInRun();
    void PlayBetweenRuns();

    bool m_careful = true, m_tired = false;
};
