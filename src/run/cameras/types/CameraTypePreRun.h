#pragma once
#include "run/cameras/CameraType.h"

// Moves the view from its current position to behind the runner, over the first m_referenceLength units of a run.
class CameraTypePreRun : public CameraType {
public:
    bool EnableSmoothing() const override { return false; }
    void OnActive() override;
    void OnInactive() override { m_isActive = false; }

private:
    void OnLateUpdate() override;

    int m_referenceLength = 64;
    Vector3 m_offsetPositionToZolt; // from the runner to the final camera position; doesn't turn with the runner
    Quaternion m_offsetRotationToZolt;
    Curve m_preRunCameraXPositionCurve, m_preRunCameraYPositionCurve, m_preRunCameraZPositionCurve;
    Curve m_preRunCameraRotationCurve; // must reach 1, because the HUD waits for it

    Vector3 m_startPosition;
    Quaternion m_startRotation;
    bool m_isActive = false, m_rotationFinished = false;

    DESCRIBE(CameraTypePreRun, CameraType, m_referenceLength, m_offsetPositionToZolt, m_offsetRotationToZolt,
             m_preRunCameraXPositionCurve, m_preRunCameraYPositionCurve, m_preRunCameraZPositionCurve,
             m_preRunCameraRotationCurve)
};
