#pragma once
#include "run/cameras/types/CameraTypeLaneFollow.h"

// A plainer view from behind the runner, which sinks when he is about to leave the picture at the bottom.
class CameraTypeZoltDucking : public CameraTypeLaneFollow {
public:
    CameraTypeZoltDucking();

private:
    void OnLateUpdate() override;
    Vector3 CalculateIdealPos(const LightweightTransform& frame, float lateralOffset) const override;
    float CalculateHeight() const;

    float m_zoltLowDangerZone = 0.1f; // of the screen's height
    float m_dangerZoneHeightDamping = 0.2f;

    float m_smoothedYPosition = 0, m_yPosVel = 0;

    DESCRIBE(CameraTypeZoltDucking, CameraTypeLaneFollow, m_zoltLowDangerZone, m_dangerZoneHeightDamping)
};
