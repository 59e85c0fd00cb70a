#include "run/cameras/types/CameraTypePreRun.h"
#include "common/events/EventDispatch.h"
#include "run/cameras/BehindCamera.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

REGISTER_TYPE(CameraTypePreRun);

void CameraTypePreRun::OnActive() {
    const Object& camera = BehindCamera::GetMainCamera()->GetObject();
    m_isActive = true;
    m_rotationFinished = false;
    m_startPosition = camera.Position();
    m_startRotation = camera.Rotation();
    SetPose(m_startPosition, m_startRotation, 1);
}

void CameraTypePreRun::OnLateUpdate() {
    if (!m_isActive || !Zolt::Tracker() || !Zolt::Tracker()->CurrentSpline()) return;
    const float progress = InverseLerp(0, m_referenceLength, Zolt::Tracker()->DistanceTravelled());
    const Vector3 shares(m_preRunCameraXPositionCurve.Evaluate(progress),
                         m_preRunCameraYPositionCurve.Evaluate(progress),
                         m_preRunCameraZPositionCurve.Evaluate(progress));
    const float turned = m_preRunCameraRotationCurve.Evaluate(progress);

    SetPose(glm::mix(m_startPosition, Zolt::Transform()->Position() + m_offsetPositionToZolt,
                     glm::clamp(shares, 0.0f, 1.0f)),
            Slerp(m_startRotation, Zolt::MeshTransform()->Rotation() * m_offsetRotationToZolt, turned), 1);
    if (turned >= 1 && !std::exchange(m_rotationFinished, true)) EventDispatch::GenerateEvent("PreRunRotationFinished");
}
