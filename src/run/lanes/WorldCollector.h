#pragma once
#include "core/Engine.h"

// Knows the objects that belong below "World", which takes the height of the zone's track: those tagged "Movable" and
// those that were marked. The runner gathers them there.
namespace WorldCollector {

void MarkAsMovable(Object& object);
// Something was marked since the last gathering.
bool IsRescanRequired();

// These two count as a gathering. The first gives active objects only.
std::vector<Ref<Object>> FindAllMovableObjects();
PooledList<Ref<Object>> FindAllWhitelistedObjects();

std::vector<Ref<Object>> FindAllMovableOnlyInYObjects();

}
