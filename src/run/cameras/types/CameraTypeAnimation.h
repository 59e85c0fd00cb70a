#pragma once
#include "run/cameras/CameraType.h"

// A camera on an animated rig. It is not followed: while its clip gives it weight, it pulls the main camera's view
// over.
class CameraTypeAnimation : public CameraType {
public:
    float Weight() const { return Clamp01(m_weight); }

private:
    void OnUpdate() override;
    void OnLateUpdate() override { SetCachedLookAt(GetObject().Position() + GetObject().Forward()); }

    float m_weight = 0;
    float m_previousWeight = 0;

    DESCRIBE(CameraTypeAnimation, CameraType, m_weight)
};
