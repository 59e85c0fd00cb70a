#include "run/cameras/types/CameraTypeTransitionTrackingObject.h"
#include "run/player/Zolt.h"

REGISTER_TYPE(CameraTypeTransitionTrackingObject);

void CameraTypeTransitionTrackingObject::BeginTransition(const CameraType& fromCam, Ref<CameraType> toCam,
                                                         Ref<Object> lookAt, float duration) {
    m_fromCameraStartOffset = fromCam.GetObject().Position() - Zolt::Transform()->Position();
    m_toCam = toCam;
    m_lookAt = lookAt;
    m_duration = duration;
    m_timer = 0;
}

void CameraTypeTransitionTrackingObject::OnLateUpdate() {
    if (!m_toCam || !m_lookAt || !Zolt::Transform()) return;
    const float share = SmoothStep(0, 1, m_duration > 0 ? m_timer / m_duration : 1);
    const Vector3 runner = Zolt::Transform()->Position(), target = m_lookAt->Position();
    const Vector3 from = m_fromCameraStartOffset, to = m_toCam->GetObject().Position() - runner;

    const Quaternion swing = FromEuler(Lerp(ToEuler(LookRotation(from)), ToEuler(LookRotation(to)), share));
    const Vector3 position = runner + swing * Direction::forward * Lerp(Length(from), Length(to), share);
    const Vector3 away = ProjectOnPlane(position - target, Direction::up);
    LookFrom(position + Normalised(away) * std::max(m_distanceToKeepFromTarget - Length(away), 0.0f), target);
    m_timer += Clock::FrameTime();
}
