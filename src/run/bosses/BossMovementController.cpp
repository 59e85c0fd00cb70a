#include "run/bosses/BossMovementController.h"
#include "run/bosses/Boss.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/track/segments/TrackSegment.h"

REGISTER_TYPE(BossMovementController);

void BossMovementController::OnCreate() {
    Zolt::OnMovementCallback().Add(Bind<&BossMovementController::OnZoltMovement>(this));
}

void BossMovementController::MoveToDestination(const MovementParameters& parameters, bool useDrift,
                                               bool snapToDestination) {
    m_request = parameters;
    m_useDrift = useDrift;
    m_snapToDestination = snapToDestination;
    m_configureTracker = true;
}

void BossMovementController::MoveToDestination(Vector3 destination, bool useDrift, bool snapToDestination) {
    m_request.destination = destination;
    m_useDrift = useDrift;
    m_snapToDestination = snapToDestination;
    m_startLocation = m_location;
    m_travelProgress = 0;
}

void BossMovementController::SetOrientation(Vector3 direction, bool trackerSpace) {
    if (IsZero(direction)) return;
    m_orientation = LookRotation(direction);
    if (trackerSpace && m_tracker) m_orientation *= m_tracker->CurrentSplineTransform().Orientation();
}

Ref<Spline> BossMovementController::SplineOfLane(Track::Lane lane) const {
    const Ref<TrackSegment> segment = m_tracker ? TrackSegment::GetSegmentOfSpline(m_tracker->Target()) : nullptr;
    return segment ? segment->GetSpline(lane) : nullptr;
}

void BossMovementController::OnZoltMovement(const MovementInfo& movement) {
    if (!m_tracker || movement.delta < 0) return;
    m_tracker->UpdatePositionByDelta(movement.delta);
    m_splineDistanceTravelled += movement.delta;
}

void BossMovementController::OnUpdate() {
    if (m_configureTracker && Zolt::Tracker() && Zolt::Tracker()->CurrentSegment()) ConfigureTracker();
    MoveFreely();

    const Vector3 location = WorldLocation();
    if (const Ref<Object> lookAtPoint = GetObject().Get<Boss>().LookAtPoint())
        lookAtPoint->SetPose(location, m_orientation);
    const Vector3 drift = m_drift.Advance(m_useDrift, m_driftOffsets, m_driftSpeed, m_driftFadeTime);
    GetObject().SetPose(location + m_orientation * drift, m_orientation);
}

// Starts the requested movement, with a new tracker if the boss must follow a lane. Recalculates m_location, which is
// relative to the tracker.
void BossMovementController::ConfigureTracker() {
    m_location = WorldLocation();
    m_tracker.reset();
    m_splineDistanceTravelled = 0;
    if (m_request.moveWithTracker) {
        const ZoltSplineTracker& runner = *Zolt::Tracker();
        m_tracker = runner.CloneTracker();
        m_tracker->Start(runner.IdealPosition().Location(), runner.CurrentSegment()->GetSpline(m_request.lane), 0);
        m_tracker->Shift(m_request.splineDistanceFromZolt);
        m_splineDistanceTravelled = runner.DistanceTravelled() + m_request.splineDistanceFromZolt;

        const LightweightTransform& frame = m_tracker->CurrentSplineTransform();
        m_location = Inverse(frame.Orientation()) * (m_location - frame.Location());
    }
    m_startLocation = m_location;
    m_travelProgress = 0;
    m_configureTracker = false;
}

void BossMovementController::MoveFreely() {
    if (std::exchange(m_snapToDestination, false)) {
        m_startLocation = m_location = m_request.destination;
        m_orientation = m_request.orientation;
        return;
    }
    m_travelProgress = m_request.duration > 0 ? Clamp01(m_travelProgress + Clock::FrameTime() / m_request.duration) : 1;
    m_location = Lerp(m_startLocation, m_request.destination, SmoothStep(0, 1, m_travelProgress));

    if (m_request.faceMovementDirection) {
        const Vector3 way = m_request.destination - m_location;
        if (!IsZero(way)) m_orientation = LookRotation(way, m_orientation * Direction::up);
    } else if (!m_tracker) {
        m_orientation = m_request.orientation;
    }
}

Vector3 BossMovementController::WorldLocation() const {
    if (!m_tracker) return m_location;
    const LightweightTransform& frame = m_tracker->CurrentSplineTransform();
    return frame.Location() + frame.Orientation() * m_location;
}
