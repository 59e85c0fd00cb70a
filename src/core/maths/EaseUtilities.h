/*
 * Offers the engine's easing curves as plain functions of time, which lets Ease keep them in a
 * table of function pointers. The functions in the global namespace forward to Eased, and a using
 * directive makes them visible in Quovell::EaseUtilities as well. Integrals of the quadratic
 * curves follow in closed form, so an eased value can be summed over time without stepping.
 */
#pragma once
#include "core/Engine.h"
#include "engine/animation/Easing.h"

// Easing functions, which return 0 at time 0 and 1 at time 1.
namespace EaseUtilities {

inline float InQuad(float t) { return Eased(Easing::InQuad, t); }
inline float OutQuad(float t) { return Eased(Easing::OutQuad, t); }
inline float InOutQuad(float t) { return Eased(Easing::InOutQuad, t); }
inline float InCubic(float t) { return Eased(Easing::InCubic, t); }
inline float OutCubic(float t) { return Eased(Easing::OutCubic, t); }
inline float InOutCubic(float t) { return Eased(Easing::InOutCubic, t); }
inline float InQuartic(float t) { return Eased(Easing::InQuart, t); }
inline float OutQuartic(float t) { return Eased(Easing::OutQuart, t); }
inline float InOutQuartic(float t) { return Eased(Easing::InOutQuart, t); }
inline float InQuintic(float t) { return Eased(Easing::InQuint, t); }
inline float OutQuintic(float t) { return Eased(Easing::OutQuint, t); }
inline float InOutQuintic(float t) { return Eased(Easing::InOutQuint, t); }
inline float InSinusoidal(float t) { return Eased(Easing::InSine, t); }
inline float OutSinusoidal(float t) { return Eased(Easing::OutSine, t); }
inline float InOutSinusoidal(float t) { return Eased(Easing::InOutSine, t); }
// The exponential curves have no member in EaseType, so Ease can't select them; they must be
// called directly.
inline float InExponential(float t) { return Eased(Easing::InExpo, t); }
inline float OutExponential(float t) { return Eased(Easing::OutExpo, t); }
inline float InOutExponential(float t) { return Eased(Easing::InOutExpo, t); }
inline float InElastic(float t) { return Eased(Easing::InElastic, t); }
inline float OutElastic(float t) { return Eased(Easing::OutElastic, t); }
inline float InOutElastic(float t) { return Eased(Easing::InOutElastic, t); }
inline float InBounce(float t) { return Eased(Easing::InBounce, t); }
inline float OutBounce(float t) { return Eased(Easing::OutBounce, t); }
inline float InOutBounce(float t) { return Eased(Easing::InOutBounce, t); }
inline float InSmallBounce(float t) { return Eased(Easing::InSmallBounce, t); }
inline float OutSmallBounce(float t) { return Eased(Easing::OutSmallBounce, t); }
inline float InOutSmallBounce(float t) { return Eased(Easing::InOutSmallBounce, t); }
// Like the elastic curves, the back curves leave the range from 0 to 1 on their way. A caller that
// needs a bounded value must clamp the result.
inline float InBack(float t) { return Eased(Easing::InBack, t); }
inline float OutBack(float t) { return Eased(Easing::OutBack, t); }
inline float InOutBack(float t) { return Eased(Easing::InOutBack, t); }

}

namespace Quovell {

// The order must match the table in Ease. NONE must stay last, because its number, 27, is the size
// of that table; a new curve goes before it and into the table at the same place.
ENUMERATION(EaseType, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuartic, OutQuartic, InOutQuartic,
            InQuintic, OutQuintic, InOutQuintic, InSinusoidal, OutSinusoidal, InOutSinusoidal, InElastic, OutElastic,
            InOutElastic, InBounce, OutBounce, InOutBounce, InSmallBounce, OutSmallBounce, InOutSmallBounce, InBack,
            OutBack, InOutBack, NONE)

namespace EaseUtilities {

using namespace ::EaseUtilities;

// Returns t itself if `type` is NONE or not a member of EaseType.
float Ease(EaseType type, float t);

// The integral of t * t from 0 to t; the whole curve gives 1/3.
inline float InQuadIntegral(float t) { return t * t * t / 3; }
// The curve is 2t - t * t, whose integral is t * t minus the one above. The whole curve gives 1 -
// 1/3 = 2/3.
inline float OutQuadIntergral(float t) { return t * t - InQuadIntegral(t); }
// Returns an antiderivative F of InOutQuad: F(b) - F(a) is the integral from a to b, if a and b lie on the same side of
// 0.5.
inline float InOutQuadIntergral(float t) { return t < 0.5f ? 2 * InQuadIntegral(t) : 2 * OutQuadIntergral(t) - t; }

}

}
