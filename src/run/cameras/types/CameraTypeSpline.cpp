#include "run/cameras/types/CameraTypeSpline.h"
#include "common/events/EventDispatch.h"
#include "run/track/generation/TrackGenerator.h"

REGISTER_TYPE(CameraTypeSpline);

void CameraTypeSpline::OnStart() {
    EventDispatch::RegisterInterest("ResetTrackState", this, &CameraTypeSpline::PrepareForMovement);
}

void CameraTypeSpline::PrepareForMovement() {
    StopRoutine(m_moving);
    m_heightOffset = Direction::up * TrackGenerator::Instance()->CurrentTrackHeight();
    Place(0);
}

void CameraTypeSpline::StartMovement() {
    PrepareForMovement();
    m_moving = StartRoutine(Move());
}

Routine CameraTypeSpline::Move() {
    for (float timer = 0; timer < m_transitionTime; timer += Clock::FrameTime()) {
        Place(SmoothStep(0, 1, timer / m_transitionTime));
        co_await NextFrame();
    }
    Place(1);
}

void CameraTypeSpline::Place(float progress) {
    LookFrom(Lerp(m_CamPosPoints[0], m_CamPosPoints[1], progress) + m_heightOffset,
             Lerp(m_LookAtPoints[0], m_LookAtPoints[1], progress) + m_heightOffset);
}
