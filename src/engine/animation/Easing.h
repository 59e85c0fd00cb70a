#pragma once
#include "engine/base/Enumeration.h"

namespace engine {

// How a value travels from one key to the next. `Step` jumps at the end. `Smooth` stands for a curve through all keys
// of a track; between two alone it starts and ends softly.
ENUMERATION(Easing, Linear, Step, Smooth, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart,
            InOutQuart, InQuint, OutQuint, InOutQuint, InSine, OutSine, InOutSine, InExpo, OutExpo, InOutExpo,
            InElastic, OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce, InSmallBounce, OutSmallBounce,
            InOutSmallBounce, InBack, OutBack, InOutBack)

// The share of the way that is done at time t: 0 at 0, 1 at 1. Sine, Expo and Elastic stay there outside that range,
// the others run on.
float Eased(Easing easing, float t);

}
