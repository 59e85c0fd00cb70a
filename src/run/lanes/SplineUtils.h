#pragma once
#include "core/maths/LightweightTransform.h"
#include "run/lanes/Directions.h"

class Spline;
class SplineTracker;

// Functions that find the spline nearest to a position. If several splines are equally near, the functions return the
// first of them in the list.
namespace SplineUtils {

struct SplineParameters {
    bool IsValid() const { return bool(target); }
    // The tracker keeps its speed.
    void ApplyTo(SplineTracker& tracker) const;

    Ref<Spline> target;
    Direction_1D travelDirection = Direction_1D::Forwards;
    float startPosition = 0;
};

using TransformValidator = std::function<bool(const LightweightTransform&)>;

// Returns the nearest spline that runs roughly along `parallelTestDirection`. Skips splines that end less than half a
// unit ahead of `position`. `customNarrowPhase` can reject more splines.
SplineParameters FindNewSpline(std::span<const Ref<Spline>> candidates, Vector3 position, float broadCutoffSqrDistance,
                               const TransformValidator& customNarrowPhase, Vector3 parallelTestDirection);
// Returns the spline whose start is nearest, ignoring height. For Backwards, compares the ends of the splines instead.
// Sets only `target` in the result.
SplineParameters FindBestSplineStart(std::span<const Ref<Spline>> candidates, Vector3 position, float maxSqrError,
                                     Direction_1D direction = Direction_1D::Forwards);

}
