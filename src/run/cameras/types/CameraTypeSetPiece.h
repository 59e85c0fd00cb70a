#pragma once
#include "run/cameras/CameraType.h"
#include "run/track/segments/TrackSegment.h"

// Films loops and corkscrews from the places that their segments name.
// Stand-in: there are no such segments yet, and the run's view stays.
class CameraTypeSetPiece : public CameraType {
public:
    void ActivateSetPiece(const Object& /*entry*/, std::span<const TrackSegment::CameraKeyframe>,
                          int /*startKeyframe*/) {}
};
