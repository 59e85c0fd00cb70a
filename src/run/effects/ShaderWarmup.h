#pragma once
#include "core/Engine.h"
#include "engine/graphics/assets/Shader.h"

// Notes the shaders that a scene uses. It has no work, for each is built when it is first drawn with.
class ShaderWarmup : public Component {
    std::vector<Shader> m_shaders;

    DESCRIBE(ShaderWarmup, Component, m_shaders)
};
