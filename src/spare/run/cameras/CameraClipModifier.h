#pragma once
#include "core/Engine.h"

// Notes a far plane at a camera, for those who author it. Nothing applies it.
class CameraClipModifier : public Component {
    float m_farClipPlane = 70;

    DESCRIBE(CameraClipModifier, Component, m_farClipPlane)
};
