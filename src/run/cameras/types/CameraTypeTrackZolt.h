#pragma once
#include "run/cameras/CameraType.h"
#include "run/lanes/SplineTracker.h"
#include "run/player/MovementInfo.h"

// Shows the runner from a fixed angle and distance. When the runner changes lanes, the camera doesn't move sideways.
class CameraTypeTrackZolt : public CameraType {
public:
    bool EnableSmoothing() const override { return m_smoothingEnabled; }
    void OnActive() override;
    void OnInactive() override { m_tracker.reset(); }

private:
    void OnCreate() override;
    void OnLateUpdate() override;
    void OnZoltMovement(const MovementInfo& info);

    float m_lateralAngle = 0; // degrees; 0 is in front of the runner, 90 to the right
    float m_distance = 10, m_upDistance = 3;
    float m_lookForwardDistance = 2, m_lookUpDistance = 2, m_lookAtSmoothing = 1;
    bool m_smoothingEnabled = false;

    std::optional<SplineTracker> m_tracker; // empty while this camera type isn't active
    Vector3 m_lookAtVelocity;

    DESCRIBE(CameraTypeTrackZolt, CameraType, m_lateralAngle, m_distance, m_upDistance, m_lookForwardDistance,
             m_lookUpDistance, m_lookAtSmoothing, m_smoothingEnabled)
};
