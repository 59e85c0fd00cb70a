#pragma once
#include "engine/base/Enumeration.h"

// Along a spline.
ENUMERATION(Direction_1D, Forwards, Backwards)
// Across the track, as the runner sees it.
ENUMERATION(SideDirection, Left, Right)
