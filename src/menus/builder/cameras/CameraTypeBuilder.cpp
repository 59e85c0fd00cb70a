#include "menus/builder/cameras/CameraTypeBuilder.h"
#include "common/events/EventDispatch.h"
#include "run/cameras/BehindCamera.h"
#include "run/cameras/types/CameraTypeSpline.h"
#include "run/track/generation/TrackGenerator.h"

REGISTER_TYPE(CameraTypeBuilder);

static Vector3 TrackHeight() { return Direction::up * TrackGenerator::Instance()->CurrentTrackHeight(); }

void CameraTypeBuilder::OnCreate() {
    EventDispatch::RegisterInterest("ResetTrackState", this, &CameraTypeBuilder::Event_ResetTrackState);
    EventDispatch::RegisterInterest("ZoneChangeCompleted", this, &CameraTypeBuilder::StartSmoothing);
    EventDispatch::RegisterInterest("BuilderMenuShown", this, &CameraTypeBuilder::StartSmoothing);
}

void CameraTypeBuilder::OnActive() {
    const CameraTypeSpline& menu = *BehindCamera::Instance()->MenuCameraTypeSpline();
    LookFrom(menu.GetObject().Position(), menu.CachedLookAt());
    m_originalPosition = GetObject().Position() - TrackHeight();
    m_originalLookAt = CachedLookAt() - TrackHeight();
}

void CameraTypeBuilder::Event_ResetTrackState() {
    m_enableSmoothing = false; // move the camera to the new zone's height at once
    LookFrom(m_originalPosition + TrackHeight(), m_originalLookAt + TrackHeight());
}
