#pragma once
#include "core/Engine.h"
#include "engine/graphics/Camera.h"

// Widens a camera's view on screens that are narrower than 9:16, so that they show as much from side to side.
class LockedHorizontalFOV : public Component {
public:
    void RecalculateFOV();

protected:
    void OnCreate() override { RecalculateFOV(); }

private:
    Ref<Camera> m_camera; // that of its object, if none
    float m_desiredHorizontalFov = 35.75f;

    DESCRIBE(LockedHorizontalFOV, Component, m_camera, m_desiredHorizontalFov)
};
