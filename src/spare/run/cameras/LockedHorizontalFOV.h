#pragma once
#include "core/Engine.h"
#include "engine/graphics/Camera.h"

// Keeps a camera's horizontal field of view on screens that are narrower than 9:16, by increasing the vertical one.
class LockedHorizontalFOV : public Component {
public:
    void RecalculateFOV();

protected:
    void OnCreate() override { RecalculateFOV(); }

private:
    Ref<Camera> m_camera; // if empty, the camera on this component's object
    float m_desiredHorizontalFov = 35.75f;

    DESCRIBE(LockedHorizontalFOV, Component, m_camera, m_desiredHorizontalFov)
};
