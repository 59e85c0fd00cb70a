#pragma once
#include "core/Engine.h"

namespace engine {
class Renderer;
}

// The blot on the ground below the character, by which the player judges his lane and his height.
class Zolt_Shadow : public Component {
    void OnCreate() override;
    void OnUpdate() override;

    float m_shadowBias = 0.1f; // towards the camera, out of the ground

    std::vector<Ref<Renderer>> m_renderers;

    DESCRIBE(Zolt_Shadow, Component, m_shadowBias)
};
