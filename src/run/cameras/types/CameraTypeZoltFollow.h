#pragma once
#include "common/AppModes.h"
#include "run/cameras/types/CameraTypeLaneFollow.h"
#include "run/track/entities/TrackInfo.h"

namespace engine {
class PositionShake;
}

// The view of a run. The camera moves outwards in corners, ducks under barriers with the runner, and shakes during a
// boost.
class CameraTypeZoltFollow : public CameraTypeLaneFollow {
public:
    bool EnableSmoothing() const override { return m_EnableSmoothingOnMainCamera; }
    void ResetCamera() override;

private:
    void OnCreate() override;
    void OnStart() override;
    void OnLateUpdate() override;
    void Event_StartGameState(AppMode mode) override;
    void OnZoltMovement(const MovementInfo& info) override;

    Vector3 CalculateIdealPos(const LightweightTransform& frame, float lateralOffset) const override;
    float CalculateLaneLateralOffset(Track::Lane lane) const override;
    float CalculateCurvature() const;
    Vector3 CalculateLookAt() const;
    float CalculateDesiredDuckProp(Track::Lane lane);

    void UpdateVrisk();
    void UpdateTracker();
    void UpdateDuck();
    void UpdateBackDistance();
    void UpdatePose();

    // Input of both curves: curvature of the track in degrees per unit of distance
    Curve m_backDistanceOverCurvature, m_lateralOffsetOutOfCornerByCurvature;
    float m_lookAtSmooth = 0.15f, m_backDistanceSmoothing = 0.15f, m_positionSmoothing = 0.1f;
    float m_lookatJumpProportion = 0;
    float m_upDuckDistance = 0.5f, m_duckBackwardsScanDistance = 2, m_duckMaxTransitionDuration = 0.25f;
    bool m_EnableSmoothingOnMainCamera = false;

    Curve m_vriskingBackDistanceOverCurvature;
    // Degrees by which a boost widens the field of view. Input: seconds of boosting since the runner's last jump.
    Curve m_vriskingFOV;
    float m_vriskTransitionSpeed = 2, m_vriskingBackDistanceSmoothing = 0.15f, m_vriskingUpDistance = 3;
    float m_vriskingShakeDelay = 0, m_vriskingShakeTime = 0;
    Vector3 m_vriskingShakeAmount;

    Ref<PositionShake> m_shake;
    float m_normalFOV = 60;
    float m_currentSplineLead = 0;
    float m_currentCurvature = 0; // positive in a right turn
    float m_vriskAmount = 0, m_vriskTime = 0, m_vriskingBackDistance = 3;
    float m_duckDesiredProportion = 0, m_duckProportion = 0;
    float m_backDistanceVelocity = 0, m_vriskingBackDistanceVelocity = 0;
    Vector3 m_localPosVelocity, m_smoothVelocity;
    bool m_noSmoothingNextFrame = true;
    TrackInfo::DistanceEntities m_duckObstaclesScratch;

    DESCRIBE(CameraTypeZoltFollow, CameraTypeLaneFollow, m_backDistanceOverCurvature,
             m_lateralOffsetOutOfCornerByCurvature, m_lookAtSmooth, m_backDistanceSmoothing, m_positionSmoothing,
             m_lookatJumpProportion, m_upDuckDistance, m_duckBackwardsScanDistance, m_duckMaxTransitionDuration,
             m_EnableSmoothingOnMainCamera, m_vriskingBackDistanceOverCurvature, m_vriskingFOV, m_vriskTransitionSpeed,
             m_vriskingBackDistanceSmoothing, m_vriskingUpDistance, m_vriskingShakeDelay, m_vriskingShakeTime,
             m_vriskingShakeAmount)
};
