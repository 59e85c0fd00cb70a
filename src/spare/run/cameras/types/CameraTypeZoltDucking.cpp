/*
 * Places the camera behind the runner after each frame's movement, at a smoothed height that
 * depends on where the runner appears on the screen. The height from the last frame decides what
 * the camera sees now, and that in turn sets the next height.
 */
#include "spare/run/cameras/types/CameraTypeZoltDucking.h"
#include "engine/graphics/Camera.h"
#include "run/player/Zolt.h"

REGISTER_TYPE(CameraTypeZoltDucking);

CameraTypeZoltDucking::CameraTypeZoltDucking() {
    m_backDistance = 5;
    m_targetLateralOffset = 0.5f;
}

void CameraTypeZoltDucking::OnLateUpdate() {
    if (!IsFollowing()) return;
    if (!IsTrackerUsable()) {
        TakeTracker();
        if (m_tracker) m_tracker->UpdatePositionByDelta(m_lookForwardDistance);
        // Start at the wanted height with no speed, or the camera would glide in from an outdated
        // height.
        m_smoothedYPosition = CalculateHeight();
        m_yPosVel = 0;
    }
    const Vector3 lookAt = IsTrackerUsable() ? PointAhead(1) : Zolt::Transform()->Position();
    const LightweightTransform frame = RunnerFrame();
    UpdateLateralOffset();
    // This must come before CalculateIdealPos, which reads the smoothed height.
    m_smoothedYPosition =
        SmoothDamp(m_smoothedYPosition, CalculateHeight(), m_yPosVel, m_dangerZoneHeightDamping, Clock::FrameTime());
    const Vector3 position = CalculateIdealPos(frame, m_lateralOffset);
    LookAlong(position, lookAt - position, frame);
}

Vector3 CameraTypeZoltDucking::CalculateIdealPos(const LightweightTransform& frame, float lateralOffset) const {
    return frame.Location() + frame.Orientation() * Vector3(lateralOffset, m_smoothedYPosition, -m_backDistance);
}

float CameraTypeZoltDucking::CalculateHeight() const {
    constexpr float lowest = 0.5f;
    // At the bottom edge (0) the height is 0.5, and at the edge of the zone it is m_upDistance.
    // With a zone of 0.1 and an m_upDistance of 3, a runner at 0.05 gives 1.75.
    const float onScreen = m_mainCamera->WorldToViewport(Zolt::Transform()->Position()).y;
    return Lerp(lowest, m_upDistance, InverseLerp(0, m_zoltLowDangerZone, onScreen));
}
