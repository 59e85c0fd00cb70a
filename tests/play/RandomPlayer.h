#pragma once
#include "play/Autopilot.h"

// Somebody who touches anything at any moment: swipes, taps, drags, keys and the buttons of a run. To come to springs
// and boosts at all, they hand over to the autopilot for a few seconds at a time; and they tire of every run.
// Their chance is their own, so the game sees nothing of them but touches.
class RandomPlayer {
public:
    RandomPlayer(RecordingHand& hand, int seed) : m_hand(hand), m_pilot(hand), m_chance(seed) {}
    virtual ~RandomPlayer() = default;

    // Before every frame.
    void Play();

protected:
    // What he does about the menus and pages, which lead to the next run.
    virtual void PlayOutsideRuns();
    void TouchAnything();
    // True about once in so many seconds.
    bool OnceIn(float seconds) { return m_chance.NextDouble() * seconds < engine::Clock::UnscaledFrameTime(); }
    std::string AnyPlace();

    RecordingHand& m_hand;
    Autopilot m_pilot;
    engine::RandomGenerator m_chance;

private:
    void Stay(); // when the game asks whether to quit
    void PlayInMenu();
    void PlayInRun();
    void PlayBetweenRuns();

    bool m_careful = true, m_tired = false;
};
