#pragma once
#include "run/cameras/CameraType.h"

// A camera on an animated rig. The rig's clip also animates m_weight (0 to 1): how strongly the main camera mixes this
// view into its normal view.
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
