#pragma once
#include "core/Engine.h"

namespace engine {
class Camera;
}

namespace Quovell::PhysicsUtilities {

// Of the objects with a collider under that point, and with that tag if one is given, the one nearest to the camera.
Ref<Object> ProjectScreenPointToGameObject(const Camera& camera, Vector2 screenPoint, std::string_view tag = {});

}
