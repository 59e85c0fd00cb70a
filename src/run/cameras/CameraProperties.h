#pragma once
#include "core/Engine.h"

// The lens of the camera type on its object.
class CameraProperties : public Component {
public:
    float FOV() const { return m_fov; }
    void SetFOV(float degrees) { m_fov = degrees; }
    float NearPlane() const { return m_nearPlane; }
    void SetNearPlane(float distance) { m_nearPlane = distance; }

private:
    void OnCreate() override;

    float m_fov = 75;      // vertical, on a screen of 9:16
    float m_nearPlane = 0; // 0 leaves the camera's as it is

    DESCRIBE(CameraProperties, Component, m_fov, m_nearPlane)
};
