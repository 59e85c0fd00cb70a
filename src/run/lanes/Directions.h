#pragma once
#include "engine/base/Enumeration.h"

// The direction of movement along a spline.
ENUMERATION(Direction_1D, Forwards, Backwards)
// A direction across the track, as the runner sees it.
ENUMERATION(SideDirection, Left, Right)
