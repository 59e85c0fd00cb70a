#pragma once
#include "run/player/states/MotionState.h"
#include "run/player/states/springs/SpringLaunch.h"

// What all parts of a spring jump share. Each hears of the new track from the moment in which it is made, for it may
// have to wait for its turn until that track is there.
class MotionSpringState : public MotionState {
public:
    void Enter() override;
    bool IsSpringing() const override { return true; }

    // Where he was heading when the state began, along the ground.
    Vector3 FlatForward() const { return m_forwards; }

protected:
    enum class TrackState { NotYetRequested, Requested, Completed };

    MotionSpringState();
    static Routine RequestTrackForLanding(SpringLaunch launch);
    virtual void Event_OnTrackGenerationComplete() {}

private:
    Vector3 m_forwards;
};
