#pragma once
#include "core/Engine.h"

// Finds all movable objects: objects with the tag "Movable", and objects marked with MarkAsMovable. The WorldContainers
// move these objects to the height of the track.
namespace WorldCollector {

void MarkAsMovable(Object& object);
// True if MarkAsMovable() was called after the most recent call of FindAllMovableObjects() or
// FindAllWhitelistedObjects().
bool IsRescanRequired();

// Returns the active objects that are tagged "Movable" or marked with MarkAsMovable. Resets IsRescanRequired.
std::vector<Ref<Object>> FindAllMovableObjects();
// Returns only the objects marked with MarkAsMovable. Resets IsRescanRequired.
PooledList<Ref<Object>> FindAllWhitelistedObjects();

std::vector<Ref<Object>> FindAllMovableOnlyInYObjects();

}
