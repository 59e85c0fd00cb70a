#pragma once
#define GLM_FORCE_CTOR_INIT
#define GLM_FORCE_LEFT_HANDED
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

// Types for vectors, rotations and matrices. x points right, y up and z forward. Vectors start as zero, rotations and
// matrices as the identity. == compares exactly.
namespace engine {

using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
// A rotation. `rotation * vector` rotates the vector, and `a * b` applies b first, then a. The constructor takes w
// first.
using Quaternion = glm::quat;
using Matrix = glm::mat4; // matrix[column][row]

namespace Direction {
inline constexpr Vector3 right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1};
inline constexpr Vector3 left{-1, 0, 0}, down{0, -1, 0}, back{0, 0, -1};
}

}
