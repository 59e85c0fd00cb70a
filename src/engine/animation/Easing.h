#pragma once
#include "engine/base/Enumeration.h"

namespace engine {

// How a value changes from one key to the next. `Step` jumps at the second key. `Smooth` draws one smooth curve through
// all keys of a track.
ENUMERATION(Easing, Linear, Step, Smooth, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart,
            InOutQuart, InQuint, OutQuint, InOutQuint, InSine, OutSine, InOutSine, InExpo, OutExpo, InOutExpo,
            InElastic, OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce, InSmallBounce, OutSmallBounce,
            InOutSmallBounce, InBack, OutBack, InOutBack)

// Returns the curve's value at t: 0 at t = 0 and 1 at t = 1. Outside this range, some curves continue and others stay
// at 0 or 1.
float Eased(Easing easing, float t);

}
