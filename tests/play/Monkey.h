#pragma once
#include "play/RandomPlayer.h"

// A random player who wants to touch everything. Outside runs, it presses any button, mostly one that it has rarely
// pressed before, sometimes with a second finger. It also drags, types and goes back, and so finds new screens by
// itself.
class Monkey : public RandomPlayer {
public:
    Monkey(RecordingHand& hand, int seed) : RandomPlayer(hand, seed) {}

    struct Target {
        std::string path; // of a button or a field
        Vector2 place;    // in fractions of the screen's width and height
    };
    static std::vector<Target> Targets();
    bool IsTouching() const { return m_hand.IsBusy() || m_otherHand.IsBusy(); }

private:
    void PlayOutsideRuns() override;
    std::string AnyButton();

    RecordingHand m_otherHand;
    std::map<std::string, int> m_touched; // how often each button was touched, by path
    float m_rest = 0;                     // seconds until the next touch
};
