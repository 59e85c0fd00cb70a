#pragma once
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/states/springs/SpringLaunch.h"
#include "run/track/generation/TrackGenerator.h"

// Throws the runner up from the current position, as the spring to a boss would.
inline void SpringToBoss() {
    ZoltSplineTracker& runner = *Zolt::Tracker();
    const SpringLaunch launch{SpringTV::Type::Boss, runner.GetTrack()->CurrentZoneIndex(),
                              SpringTV::CreateFlags::BossBattle};
    runner.InternalMotionState().ForceState(runner.CurrentState()->OnSpring(launch));
}
