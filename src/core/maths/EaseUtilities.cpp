/*
 * Selects an easing curve from a table indexed by the number of the EaseType, so both must keep
 * the same order.
 */
#include "core/maths/EaseUtilities.h"

namespace Quovell::EaseUtilities {

float Ease(EaseType type, float t) {
    static constexpr std::array<float (*)(float), std::size_t(EaseType::NONE)> curves{
        InQuad,          OutQuad,        InOutQuad,        InCubic,      OutCubic,     InOutCubic,   InQuartic,
        OutQuartic,      InOutQuartic,   InQuintic,        OutQuintic,   InOutQuintic, InSinusoidal, OutSinusoidal,
        InOutSinusoidal, InElastic,      OutElastic,       InOutElastic, InBounce,     OutBounce,    InOutBounce,
        InSmallBounce,   OutSmallBounce, InOutSmallBounce, InBack,       OutBack,      InOutBack};
    // NONE equals the table's size and so falls through to t. A negative number becomes huge as
    // size_t and does the same.
    return std::size_t(type) < curves.size() ? curves[std::size_t(type)](t) : t;
}

}
