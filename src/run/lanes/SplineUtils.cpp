/*
 * Scans a list of splines for the one nearest to a position. Each search keeps the smallest
 * squared distance accepted so far, and returns an invalid result if no spline passes its tests.
 */
#include "run/lanes/SplineUtils.h"
#include "run/lanes/SplineTracker.h"

namespace SplineUtils {
namespace {

// The cosine of 32 degrees, the largest angle between two directions that count as parallel.
constexpr float leastParallel = 0.85f;
constexpr float leastRoom = 0.5f;

}

void SplineParameters::ApplyTo(SplineTracker& tracker) const {
    // Start() reads the spline's length and transform, so the target must be set first.
    tracker.SetTarget(target);
    tracker.Start(tracker.TrackSpeed(), startPosition, travelDirection);
}

SplineParameters FindNewSpline(std::span<const Ref<Spline>> candidates, Vector3 position, float broadCutoffSqrDistance,
                               const TransformValidator& customNarrowPhase, Vector3 parallelTestDirection) {
    SplineParameters best;
    float bestError = infinity;
    for (const Ref<Spline>& candidate : candidates) {
        const auto [distance, error] = candidate->EstimateDistanceAlongSpline(position);
        if (error > broadCutoffSqrDistance || error >= bestError) continue;
        const LightweightTransform nearest = candidate->GetTransform(distance);
        if (customNarrowPhase && !customNarrowPhase(nearest)) continue;

        // This is a cosine only if parallelTestDirection has length 1. Its sign decides the
        // direction of travel.
        const float heading = Dot(parallelTestDirection, nearest.Forwards());
        // At 19.7 on a spline of 20 units, 0.3 is left going forwards, which is too little, but
        // 19.7 going backwards.
        const float room = heading < 0 ? distance : candidate->Length() - distance;
        if (std::abs(heading) <= leastParallel || room < leastRoom) continue;
        best = {candidate, heading < 0 ? Direction_1D::Backwards : Direction_1D::Forwards, distance};
        // Set only after all the tests, so that a rejected spline can't hide a suitable one
        // farther away.
        bestError = error;
    }
    return best;
}

SplineParameters FindBestSplineStart(std::span<const Ref<Spline>> candidates, Vector3 position, float maxSqrError,
                                     Direction_1D direction) {
    SplineParameters best;
    float bestError = infinity;
    for (const Ref<Spline>& candidate : candidates) {
        // The Length() of a dirty spline may be out of date, which would put its end in the wrong
        // place.
        if (candidate->CalculateIsDirty()) continue;
        const float end = direction == Direction_1D::Forwards ? 0 : candidate->Length();
        const Vector3 offset = candidate->GetTransform(end).Location() - position;
        const float error = offset.x * offset.x + offset.z * offset.z;
        if (error > maxSqrError || error >= bestError) continue;
        best.target = candidate;
        bestError = error;
    }
    return best;
}

}
