/*
 * Calculates the easing curves. Most Out and InOut curves are derived from an In curve by Reversed
 * and InOut, while the bounces are written as Out curves and reversed into In curves. Eased picks
 * a function by the enumeration's number, so the table must follow the order of Easing. The
 * static_assert notices a wrong number of entries, but not a wrong order.
 */
#include "engine/animation/Easing.h"
#include "engine/maths/Scalar.h"

namespace engine {
namespace {

using Function = float (*)(float t);

template <int exponent> float Power(float t) {
    if constexpr (exponent == 1) return t;
    else return Power<exponent - 1>(t) * t;
}
float Sine(float t) { return 1 - std::cos(t * pi / 2); }
// Gives about 0.001 at t = 0 and not 0, which is why the table wraps it in Held.
float Expo(float t) { return std::exp2(10 * (t - 1)); }
template <float period> float Elastic(float t) { return -Expo(t) * std::sin((t - 1 - period / 4) * 2 * pi / period); }
// Dips below 0 before it rises: with an overshoot of 1.70158 it is about -0.09 at t = 0.5.
template <float overshoot> float Back(float t) { return t * t * ((overshoot + 1) * t - overshoot); }

float OutBounce(float t) {
    // A parabola with its lowest point at middle / 2.75. As 7.5625 is 2.75 squared, neighbouring
    // arcs meet at 1: at t = 1 / 2.75 the first gives 1 + 0 and the second 0.25 + 0.75.
    const auto arc = [t](float middle, float lowest) { return 7.5625f * Power<2>(t - middle / 2.75f) + lowest; };
    if (t < 1 / 2.75f) return arc(0, 0);
    if (t < 2 / 2.75f) return arc(1.5f, 0.75f);
    if (t < 2.5f / 2.75f) return arc(2.25f, 0.9375f);
    return arc(2.625f, 0.984375f);
}
float OutSmallBounce(float t) { return t < 0.6f ? t * t * 2.7777777f : Power<2>(t - 0.8f) + 0.96f; }

// Turns an In curve into the Out curve of the same kind, such as InQuad into OutQuad, and the reverse.
template <Function curve> float Reversed(float t) { return 1 - curve(1 - t); }
// Both halves meet at 0.5. For Power<2>, t = 0.25 gives 0.125 and t = 0.75 gives 0.875.
template <Function in> float InOut(float t) { return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2; }
template <Function curve> float Held(float t) { return t <= 0 ? 0 : t >= 1 ? 1 : curve(t); }

// clang-format off: keeps the columns of this table aligned
constexpr Function functions[] = {
    Power<1>, [](float t) { return t < 1 ? 0.0f : 1.0f; }, [](float t) { return SmoothStep(0, 1, t); },
    Power<2>,                 Reversed<Power<2>>,            InOut<Power<2>>,
    Power<3>,                 Reversed<Power<3>>,            InOut<Power<3>>,
    Power<4>,                 Reversed<Power<4>>,            InOut<Power<4>>,
    Power<5>,                 Reversed<Power<5>>,            InOut<Power<5>>,
    Held<Sine>,               Held<Reversed<Sine>>,          Held<InOut<Sine>>,
    Held<Expo>,               Held<Reversed<Expo>>,          Held<InOut<Expo>>,
    Held<Elastic<0.3f>>,      Held<Reversed<Elastic<0.3f>>>, Held<InOut<Elastic<0.45f>>>,
    Reversed<OutBounce>,      OutBounce,                     InOut<Reversed<OutBounce>>,
    Reversed<OutSmallBounce>, OutSmallBounce,                InOut<Reversed<OutSmallBounce>>,
    Back<1.70158f>,           Reversed<Back<1.70158f>>,      InOut<Back<2.5949094f>>,
};
// clang-format on
static_assert(std::size(functions) == std::size_t(Easing::InOutBack) + 1);

}

float Eased(Easing easing, float t) { return functions[int(easing)](t); }

}
