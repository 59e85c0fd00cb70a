#pragma once
#include "run/cameras/CameraType.h"

// Carries the view from where it is to behind the runner, over the first stretch of a run. It goes by his distance.
class CameraTypePreRun : public CameraType {
public:
    bool EnableSmoothing() const override { return false; }
    void OnActive() override;
    void OnInactive() override { m_isActive = false; }

private:
    void OnLateUpdate() override;

    int m_referenceLength = 64;
    Vector3 m_offsetPositionToZolt; // along the world's axes
    Quaternion m_offsetRotationToZolt;
    Curve m_preRunCameraXPositionCurve, m_preRunCameraYPositionCurve, m_preRunCameraZPositionCurve;
    Curve m_preRunCameraRotationCurve; // it must reach 1: the HUD waits for that

    Vector3 m_startPosition;
    Quaternion m_startRotation;
    bool m_isActive = false, m_rotationFinished = false;

    DESCRIBE(CameraTypePreRun, CameraType, m_referenceLength, m_offsetPositionToZolt, m_offsetRotationToZolt,
             m_preRunCameraXPositionCurve, m_preRunCameraYPositionCurve, m_preRunCameraZPositionCurve,
             m_preRunCameraRotationCurve)
};
