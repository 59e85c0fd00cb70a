#pragma once
#include "core/Engine.h"

namespace engine {
class Camera;
}

namespace Quovell::PhysicsUtilities {

// Returns the object nearest to the camera at a point of the screen. Only finds objects that have a collider. An empty
// `tag` matches all objects.
Ref<Object> ProjectScreenPointToGameObject(const Camera& camera, Vector2 screenPoint, std::string_view tag = {});

}
