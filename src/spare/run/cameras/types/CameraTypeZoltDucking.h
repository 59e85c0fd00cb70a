#pragma once
#include "run/cameras/types/CameraTypeLaneFollow.h"

// Follows the runner from behind, and moves down when the runner is about to leave the screen at the bottom.
class CameraTypeZoltDucking : public CameraTypeLaneFollow {
public:
    CameraTypeZoltDucking();

private:
    void OnLateUpdate() override;
    Vector3 CalculateIdealPos(const LightweightTransform& frame, float lateralOffset) const override;
    float CalculateHeight() const;

    // The camera moves down when the runner is in the lowest part of the screen: here, in the lowest tenth.
    float m_zoltLowDangerZone = 0.1f;
    float m_dangerZoneHeightDamping = 0.2f;

    float m_smoothedYPosition = 0, m_yPosVel = 0;

    DESCRIBE(CameraTypeZoltDucking, CameraTypeLaneFollow, m_zoltLowDangerZone, m_dangerZoneHeightDamping)
};
