#pragma once
#include "run/track/objects/SpringTV.h"

// What a spring asks for with "RequestNewTrackMidGame".
struct MidGameNewTrackRequest {
    float emptyAirPrefix = 0; // how far the runner still flies
    SpringTV::Type springType = SpringTV::Type::SetPiece;
    int destination = 0; // a zone index
    SpringTV::CreateFlags createFlags = SpringTV::CreateFlags::None;
};
