#pragma once
#include "run/player/states/MotionState.h"

// Base class of the states for falling and crashing. Ignores springs and set pieces, and finally ends the run.
class MotionDeathState : public MotionState {
public:
    bool IsDead() const override { return true; }
    Next OnSpring(const SpringLaunch&) override { return {}; }
    Next OnSetPiece() override { return {}; }

protected:
    // Requests the end of the run. Further calls do nothing.
    void DoDeath();

private:
    bool m_gameOverRequested = false;
};
