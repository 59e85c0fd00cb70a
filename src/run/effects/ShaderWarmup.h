#pragma once
#include "core/Engine.h"
#include "engine/graphics/assets/Shader.h"

// Lists the shaders that a scene uses. Doesn't build the shaders: each shader is built when it is first needed.
class ShaderWarmup : public Component {
    std::vector<Shader> m_shaders;

    DESCRIBE(ShaderWarmup, Component, m_shaders)
};
