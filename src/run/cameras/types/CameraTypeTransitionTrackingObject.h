#pragma once
#include "run/cameras/CameraType.h"

// Swings round the runner from one camera type's place to another's, with its eye on an object.
class CameraTypeTransitionTrackingObject : public CameraType {
public:
    void BeginTransition(const CameraType& fromCam, Ref<CameraType> toCam, Ref<Object> lookAt, float duration);
    bool EnableSmoothing() const override { return false; }

private:
    void OnLateUpdate() override;

    float m_distanceToKeepFromTarget = 2; // seen from above
    float m_rise = 0;                     // halfway, over what stands beside the track

    Vector3 m_fromCameraStartOffset; // from the runner
    Ref<CameraType> m_toCam;
    Ref<Object> m_lookAt;
    float m_duration = 0, m_timer = 0;

    DESCRIBE(CameraTypeTransitionTrackingObject, CameraType, m_distanceToKeepFromTarget, m_rise)
};
