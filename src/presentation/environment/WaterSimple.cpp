#include "presentation/environment/WaterSimple.h"
#include "splines/WorldCollector.h"

REGISTER_TYPE(WaterSimple);

void WaterSimple::OnCreate() { WorldCollector::MarkAsMovable(GetObject()); }
