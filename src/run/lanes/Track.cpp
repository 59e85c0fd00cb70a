/*
 * Links separate splines into one track by their positions in the world, not by stored
 * connections. When a tracker stops, OnSplineStop() looks for a spline that begins where the old
 * one ended and starts the tracker there. For a change of lane, GetSplineToSideOf() searches
 * sideways instead.
 */
#include "run/lanes/Track.h"
#include "run/lanes/SplineTracker.h"
#include "run/lanes/WorldCollector.h"
#include "run/track/entities/TrackInfo.h"
#include "run/track/segments/TrackSegment.h"

REGISTER_TYPE(Track);

using SplineUtils::SplineParameters;

namespace {

constexpr float searchRadius = 12;
constexpr float leastStepAside = 0.05f;
constexpr float joinSqrTolerance = 1;

}

// Defined here, where TrackInfo is a complete type, because std::unique_ptr needs that to delete
// it.
Track::Track() = default;
Track::~Track() = default;

void Track::OnCreate() {
    WorldCollector::MarkAsMovable(GetObject());
    // Overrides can't use Info() yet, because OnCreate() makes the TrackInfo afterwards.
    RegisterEvents();
    EnsureTrackInfoAvailable();
}

void Track::EnsureTrackInfoAvailable() { m_trackInfo = std::make_unique<TrackInfo>(); }

PooledList<Ref<Spline>> Track::GetParallelSplineCandidates(Ref<Spline>) const {
    return GetObject().FindAllBelow<Spline>();
}

SplineParameters Track::GetSplineToSideOf(Ref<Spline> fromSpline, const LightweightTransform& fromTransform,
                                          SideDirection toDirection) const {
    PooledList<Ref<Spline>> candidates = GetParallelSplineCandidates(fromSpline);
    std::erase(candidates, fromSpline);
    const Vector3 from = fromTransform.Location();
    const Vector3 aside = toDirection == SideDirection::Right ? fromTransform.Right() : -fromTransform.Right();
    const auto liesThatWay = [&](const LightweightTransform& nearest) {
        // A lane 2 units to the right gives 2 for Right and -2 for Left. A spline straight ahead
        // gives about 0 and is rejected.
        return Dot(nearest.Location() - from, aside) >= leastStepAside;
    };
    return SplineUtils::FindNewSpline(candidates, from, searchRadius * searchRadius, liesThatWay,
                                      fromTransform.Forwards());
}

SplineParameters Track::GetNearestSpline(Vector3 position, Vector3 forwards) const {
    // Overrides of GetParallelSplineCandidates() must accept the null spline that is passed here.
    return SplineUtils::FindNewSpline(GetParallelSplineCandidates({}), position, searchRadius * searchRadius, {},
                                      forwards);
}

SplineParameters Track::GetSplineStartNearest(Vector3 position, float maxSqrError, Direction_1D direction) const {
    return SplineUtils::FindBestSplineStart(GetObject().FindAllBelow<Spline>(), position, maxSqrError, direction);
}

Ref<Spline> Track::GetNextSpline(const SplineTracker& stoppedTracker) const {
    const Direction_1D direction = stoppedTracker.IsReversed() ? Direction_1D::Backwards : Direction_1D::Forwards;
    const Vector3 position = stoppedTracker.CurrentSplineTransform().Location();
    const Ref<Spline> next = GetSplineStartNearest(position, joinSqrTolerance, direction).target;
    // If a spline forms a closed loop, the nearest start can be its own. The tracker then stays
    // stopped.
    return next == stoppedTracker.Target() ? nullptr : next;
}

void Track::OnSplineStop(SplineTracker& tracker) {
    if (tracker.IsVIP()) tracker.Target()->OnEndTracking();
    const Ref<Spline> next = GetNextSpline(tracker);
    if (!next) return;

    // The search fills in only the target, which would mean starting forwards from 0. In reverse,
    // the start near the far end is therefore estimated from the position.
    if (tracker.IsReversed())
        tracker.Start(tracker.CurrentSplineTransform().Location(), next, tracker.TrackSpeed(), Direction_1D::Backwards);
    else SplineParameters{next}.ApplyTo(tracker);
    if (tracker.IsVIP()) next->OnStartTracking();
}

float Track::CalculateTrackPositionOfTracker(const SplineTracker& tracker) {
    const TrackSegment& segment = *tracker.Target()->GetTrackSegment();
    const Ref<Spline> middle = segment.MiddleSpline();
    // In a segment that starts at 200, a tracker 15 units along the middle lane is at 215. Other
    // lanes can differ in length, so their position is first projected onto the middle one.
    if (tracker.Target() == middle) return segment.TrackPosition() + tracker.CurrentDistance();
    return segment.TrackPosition() +
           middle->EstimateDistanceAlongSpline(tracker.CurrentSplineTransform().Location()).lineDistance;
}
