#pragma once
#include "engine/graphics/assets/Shader.h"

namespace engine {

// The two stages of a program in GLSL, without the preamble that ShaderProgram puts before them.
std::string VertexSource(ShaderTraits::Program program);
std::string PixelSource(ShaderTraits::Program program);

}
