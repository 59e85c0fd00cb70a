#pragma once
#include "run/lanes/Track.h"

// The runner's movement along the track in one frame.
struct MovementInfo {
    float delta = 0; // distance moved along the runner's lane
    float prevTrackPosition = 0, newTrackPosition = 0;
    Track::Lane lane = Track::Lane::Middle;
};
