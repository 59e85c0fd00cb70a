/*
 * Leaves the movement to WorldCollector, by marking the object as movable on creation.
 */
#include "spare/run/environment/WaterSimple.h"
#include "run/lanes/WorldCollector.h"

REGISTER_TYPE(WaterSimple);

void WaterSimple::OnCreate() { WorldCollector::MarkAsMovable(GetObject()); }
