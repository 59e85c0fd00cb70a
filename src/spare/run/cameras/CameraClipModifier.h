#pragma once
#include "core/Engine.h"

// Does nothing. Reserved for changing the far clip distance of a camera.
class CameraClipModifier : public Component {
    float m_farClipPlane = 70;

    DESCRIBE(CameraClipModifier, Component, m_farClipPlane)
};
