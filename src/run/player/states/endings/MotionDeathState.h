#pragma once
#include "run/player/states/MotionState.h"

// What falling and crashing share: the track has nothing more to say to him, and in the end the run is over.
class MotionDeathState : public MotionState {
public:
    bool IsDead() const override { return true; }
    Next OnSpring(const SpringLaunch&) override { return {}; }
    Next OnSetPiece() override { return {}; }

protected:
    // Asks for the end of the run, once.
    void DoDeath();

private:
    bool m_gameOverRequested = false;
};
