#pragma once
#include "engine/graphics/assets/Shader.h"

namespace engine {

// Returns a vertex shader in GLSL, without the definitions that ShaderProgram puts in front.
std::string VertexSource(ShaderTraits::Program program);
// Returns a fragment shader in GLSL, without the definitions that ShaderProgram puts in front.
std::string PixelSource(ShaderTraits::Program program);

}
