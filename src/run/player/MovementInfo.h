#pragma once
#include "run/lanes/Track.h"

// How far the runner has come in one frame.
struct MovementInfo {
    float delta = 0; // along his own lane
    float prevTrackPosition = 0, newTrackPosition = 0;
    Track::Lane lane = Track::Lane::Middle;
};
