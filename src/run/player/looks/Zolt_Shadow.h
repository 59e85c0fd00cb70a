#pragma once
#include "core/Engine.h"

namespace engine {
class Renderer;
}

// The shadow on the ground below the character. It helps the player to judge the character's lane and height.
class Zolt_Shadow : public Component {
    void OnCreate() override;
    void OnUpdate() override;

    float m_shadowBias = 0.1f; // moves the shadow towards the camera, so that the ground doesn't hide it

    std::vector<Ref<Renderer>> m_renderers;

    DESCRIBE(Zolt_Shadow, Component, m_shadowBias)
};
