#pragma once
#include "play/RandomPlayer.h"

// A random player who wants to touch everything: outside runs he takes any button, mostly one that he has seldom had,
// also with a second finger; he drags, types and goes back. So he finds new screens by himself.
class Monkey : public RandomPlayer {
public:
    Monkey(RecordingHand& hand, int seed) : RandomPlayer(hand, seed) {}

    struct Target {
        std::string path; // of a button or a field
        Vector2 place;    // in shares of the screen
    };
    static std::vector<Target> Targets();
    bool IsTouching() const { return m_hand.IsBusy() || m_otherHand.IsBusy(); }

private:
    void PlayOutsideRuns() override;
    std::string AnyButton();

    RecordingHand m_otherHand;
    std::map<std::string, int> m_touched; // how often, by the button's path
    float m_rest = 0;                     // seconds
};
