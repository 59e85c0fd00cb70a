#pragma once
#include "core/Engine.h"

// Returns how far a change of light, sky or water has come after `elapsed` seconds, from 0 to 1. An empty curve means a
// linear change.
inline float BlendProgress(float elapsed, float blendTime, const Curve& curve = {}) {
    if (elapsed >= blendTime) return 1;
    const float share = elapsed / blendTime;
    return curve.KeyCount() > 0 ? Clamp01(curve.Evaluate(share)) : share;
}
