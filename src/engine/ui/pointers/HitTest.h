#pragma once
#include "engine/scene/Object.h"
#include <optional>

// What lies under a finger, as things stand now. Screen points are pixels from the lower left.
namespace engine {

// The object of the topmost graphic that takes touches there.
Ref<Object> HitAt(Vector2 screenPoint);
// A point at which a touch lands on this object or on one below it: its middle, if that is free.
std::optional<Vector2> TouchPointOf(const Object& object);
// The same for the first element of this name that can be touched. The name may be the end of a path: "Pause/Close".
std::optional<Vector2> FindTouchPoint(std::string_view name);

}
