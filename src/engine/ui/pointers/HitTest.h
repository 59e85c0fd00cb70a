#pragma once
#include "engine/scene/Object.h"
#include <optional>

// Functions that find what is under a finger. Screen points are in pixels from the bottom left.
namespace engine {

// Returns the object of the topmost graphic that takes touches at this point.
Ref<Object> HitAt(Vector2 screenPoint);
// Returns a screen point where a touch hits this object or one of its children: the object's centre if possible.
// Returns nullopt if no such point is found.
std::optional<Vector2> TouchPointOf(const Object& object);
// Returns a screen point where a touch hits the first touchable object with this name, or nullopt. The name may include
// parents: "Pause/Close". Also returns nullopt while PointerSystem::IgnoresTap() is true there.
std::optional<Vector2> FindTouchPoint(std::string_view name);

}
