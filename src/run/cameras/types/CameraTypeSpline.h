#pragma once
#include "run/cameras/CameraType.h"

// The view in the menus. StartMovement() moves the camera slowly between two positions, and turns it from one look-at
// point to another. All heights are relative to the zone's track.
class CameraTypeSpline : public CameraType {
public:
    bool EnableSmoothing() const override { return m_enableSmoothing; }
    float TransitionTime() const { return m_transitionTime; }
    void SetTransitionTime(float seconds) { m_transitionTime = seconds; }

    void PrepareForMovement();
    void StartMovement();

private:
    void OnStart() override;
    void Place(float progress);
    Routine Move();

    bool m_enableSmoothing = false;
    std::array<Vector3, 2> m_CamPosPoints, m_LookAtPoints;
    float m_transitionTime = 30;

    Vector3 m_heightOffset;
    Ref<Running> m_moving;

    DESCRIBE(CameraTypeSpline, CameraType, m_enableSmoothing, m_CamPosPoints, m_LookAtPoints, m_transitionTime)
};
