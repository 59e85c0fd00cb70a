#pragma once
#include "run/track/objects/SpringTV.h"

// The argument of the event "RequestNewTrackMidGame", with which a spring requests the next track.
struct MidGameNewTrackRequest {
    float emptyAirPrefix = 0; // length of the empty air before the new track, through which the runner glides
    SpringTV::Type springType = SpringTV::Type::SetPiece;
    int destination = 0; // a zone index
    SpringTV::CreateFlags createFlags = SpringTV::CreateFlags::None;
};
