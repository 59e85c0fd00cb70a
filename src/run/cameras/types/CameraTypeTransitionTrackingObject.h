#pragma once
#include "run/cameras/CameraType.h"

// Moves the camera in an arc around the runner, from the position of one CameraType to the position of another. On the
// way, the camera keeps looking at an object.
class CameraTypeTransitionTrackingObject : public CameraType {
public:
    void BeginTransition(const CameraType& fromCam, Ref<CameraType> toCam, Ref<Object> lookAt, float duration);
    bool EnableSmoothing() const override { return false; }

private:
    void OnLateUpdate() override;

    float m_distanceToKeepFromTarget = 2; // minimum horizontal distance from the object that the camera looks at

    // The position of the first camera at the start of the transition, relative to the runner
    Vector3 m_fromCameraStartOffset;
    Ref<CameraType> m_toCam;
    Ref<Object> m_lookAt;
    float m_duration = 0, m_timer = 0;

    DESCRIBE(CameraTypeTransitionTrackingObject, CameraType, m_distanceToKeepFromTarget)
};
