#pragma once
#include "common/AppModes.h"
#include "run/cameras/types/CameraTypeLaneFollow.h"
#include "run/track/entities/TrackInfo.h"

namespace engine {
class PositionShake;
}

// The view of a run. It leans out of corners, ducks with the runner under barriers, and pulls back, widens and shakes
// for a boost. Its first child is the object that it shakes.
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

    // Curves over curvature take degrees for each unit of distance.
    Curve m_backDistanceOverCurvature, m_lateralOffsetOutOfCornerByCurvature;
    float m_lookAtSmooth = 0.15f, m_backDistanceSmoothing = 0.15f, m_positionSmoothing = 0.1f;
    float m_speedToKeepUpWith = infinity; // beyond it the smoothing shortens, or he would run out of the picture
    float m_lookatJumpProportion = 0;
    float m_upDuckDistance = 0.5f, m_duckBackwardsScanDistance = 2, m_duckMaxTransitionDuration = 0.25f;
    bool m_EnableSmoothingOnMainCamera = false;

    Curve m_vriskingBackDistanceOverCurvature;
    Curve m_vriskingFOV;               // degrees more, by the time of the boost
    float m_leastVriskingDistance = 0; // with what the smoothing lets it trail
    float m_vriskTransitionSpeed = 2, m_vriskingBackDistanceSmoothing = 0.15f, m_vriskingUpDistance = 3;
    float m_vriskingShakeDelay = 0, m_vriskingShakeTime = 0;
    Vector3 m_vriskingShakeAmount;

    Ref<PositionShake> m_shake;
    float m_normalFOV = 60;
    float m_currentSplineLead = 0;
    float m_currentCurvature = 0; // above 0 in a turn to the right
    float m_vriskAmount = 0, m_vriskTime = 0, m_vriskingBackDistance = 3;
    float m_duckDesiredProportion = 0, m_duckProportion = 0;
    float m_backDistanceVelocity = 0, m_vriskingBackDistanceVelocity = 0;
    Vector3 m_localPosVelocity, m_smoothVelocity;
    bool m_noSmoothingNextFrame = true;
    TrackInfo::DistanceEntities m_duckObstaclesScratch;

    DESCRIBE(CameraTypeZoltFollow, CameraTypeLaneFollow, m_backDistanceOverCurvature,
             m_lateralOffsetOutOfCornerByCurvature, m_lookAtSmooth, m_backDistanceSmoothing, m_positionSmoothing,
             m_speedToKeepUpWith, m_lookatJumpProportion, m_upDuckDistance, m_duckBackwardsScanDistance,
             m_duckMaxTransitionDuration, m_EnableSmoothingOnMainCamera, m_vriskingBackDistanceOverCurvature,
             m_vriskingFOV, m_leastVriskingDistance, m_vriskTransitionSpeed, m_vriskingBackDistanceSmoothing,
             m_vriskingUpDistance, m_vriskingShakeDelay, m_vriskingShakeTime, m_vriskingShakeAmount)
};
