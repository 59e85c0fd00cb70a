#pragma once
#include "core/Engine.h"

// Field of view and near plane of the CameraType on the same object.
class CameraProperties : public Component {
public:
    // Vertical degrees on a 9:16 screen.
    float FOV() const { return m_fov; }
    void SetFOV(float degrees) { m_fov = degrees; }
    // Vertical degrees on this screen. On a narrower screen, the field of view is larger, so that all lanes stay
    // visible.
    float FOVOnScreen() const;
    float NearPlane() const { return m_nearPlane; }
    void SetNearPlane(float distance) { m_nearPlane = distance; }

private:
    float m_fov = 75;
    float m_nearPlane = 0; // 0 keeps the near plane of the main camera

    DESCRIBE(CameraProperties, Component, m_fov, m_nearPlane)
};
