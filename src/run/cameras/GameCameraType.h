#pragma once
#include "engine/base/Enumeration.h"

// Side from which the runner is seen. Chosen by boss phases.
ENUMERATION(GameCameraType, Behind, Side, Front)
