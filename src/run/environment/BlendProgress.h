#pragma once
#include "core/Engine.h"

// How far a change of light, sky or water has come after that many seconds, from 0 to 1. Its end is always 1, whatever
// the curve, which may be empty.
inline float BlendProgress(float elapsed, float blendTime, const Curve& curve = {}) {
    if (elapsed >= blendTime) return 1;
    const float share = elapsed / blendTime;
    return curve.KeyCount() > 0 ? Clamp01(curve.Evaluate(share)) : share;
}
