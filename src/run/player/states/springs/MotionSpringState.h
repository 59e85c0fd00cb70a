#pragma once
#include "run/player/states/MotionState.h"
#include "run/player/states/springs/SpringLaunch.h"

// Base class of the runner's motion states during a spring jump. Each spring jump ends on a new track.
class MotionSpringState : public MotionState {
public:
    void Enter() override;
    bool IsSpringing() const override { return true; }

    // Horizontal direction in which the runner was facing when this state began.
    Vector3 FlatForward() const { return m_forwards; }

protected:
    enum class TrackState { NotYetRequested, Requested, Completed };

    MotionSpringState();
    static Routine RequestTrackForLanding(SpringLaunch launch);
    virtual void Event_OnTrackGenerationComplete() {}

private:
    Vector3 m_forwards;
};
