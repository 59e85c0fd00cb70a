#pragma once
#include "core/maths/LightweightTransform.h"
#include "run/lanes/Directions.h"

class Spline;
class SplineTracker;

// The searches by which something on the track finds a spline to move onto. Of equally good ones the first wins.
namespace SplineUtils {

struct SplineParameters {
    bool IsValid() const { return bool(target); }
    // Starts the tracker there, at its own speed.
    void ApplyTo(SplineTracker& tracker) const;

    Ref<Spline> target;
    Direction_1D travelDirection = Direction_1D::Forwards;
    float startPosition = 0;
};

using TransformValidator = std::function<bool(const LightweightTransform&)>;

// The nearest that runs along the direction or against it, has room left, and passes the validator if there is one.
SplineParameters FindNewSpline(std::span<const Ref<Spline>> candidates, Vector3 position, float broadCutoffSqrDistance,
                               const TransformValidator& customNarrowPhase, Vector3 parallelTestDirection);
// The measured one whose start (backwards: whose end) is nearest as seen from above. Only the target is filled in.
SplineParameters FindBestSplineStart(std::span<const Ref<Spline>> candidates, Vector3 position, float maxSqrError,
                                     Direction_1D direction = Direction_1D::Forwards);

}
