#include "run/cameras/types/CameraTypeTrackZolt.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/track/segments/TrackSegment.h"

REGISTER_TYPE(CameraTypeTrackZolt);

void CameraTypeTrackZolt::OnCreate() {
    Zolt::OnMovementCallback().Add(Bind<&CameraTypeTrackZolt::OnZoltMovement>(this));
}

void CameraTypeTrackZolt::OnActive() {
    if (!Zolt::Tracker()) return;
    const SplineTracker runner = Zolt::Tracker()->CloneTracker();
    // Don't ask for the runner's CurrentSegment(): it is null during a pause, which may have begun in this frame.
    const Ref<TrackSegment> segment = TrackSegment::GetSegmentOfSpline(runner.Target());
    if (!segment) return;
    m_tracker = runner;
    m_tracker->Start(Zolt::Transform()->Position(), segment->MiddleSpline(), 0);
    SetCachedLookAt(Zolt::Transform()->Position());
}

void CameraTypeTrackZolt::OnZoltMovement(const MovementInfo& info) {
    if (m_tracker && info.delta >= 0) m_tracker->UpdatePositionByDelta(info.delta);
}

void CameraTypeTrackZolt::OnLateUpdate() {
    const Ref<Object> runner = Zolt::Transform();
    if (!runner || !m_tracker) return;
    const LightweightTransform& lane = m_tracker->CurrentSplineTransform();
    const Vector3 offset =
        runner->DirectionToWorld(FromEuler(0, m_lateralAngle, 0) * Vector3(0, m_upDistance, m_distance));
    const Vector3 target =
        runner->Position() + lane.Forwards() * m_lookForwardDistance + Direction::up * m_lookUpDistance;
    LookFrom(lane.Location() + offset,
             SmoothDamp(CachedLookAt(), target, m_lookAtVelocity, m_lookAtSmoothing, Clock::FrameTime()));
}
