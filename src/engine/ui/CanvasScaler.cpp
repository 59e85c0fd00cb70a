/*
 * Calculates a canvas's scale from the ratio of the screen size to a reference size, which is kept
 * at 1 or more to avoid dividing by 0.
 */
#include "engine/ui/CanvasScaler.h"
#include "engine/scene/Object.h"
#include <cmath>

namespace engine {

REGISTER_TYPE(CanvasScaler);

float CanvasScaler::PixelsPerUnit(const Object& canvas, Vector2 screenSize) {
    const Ref<CanvasScaler> scaler = canvas.FindAbove<CanvasScaler>();
    const Vector2 ratio = screenSize / (scaler ? glm::max(scaler->m_reference, 1.0f) : usualReference);
    if (!scaler || scaler->m_mode == Mode::Expand) return std::min(ratio.x, ratio.y);
    if (scaler->m_mode == Mode::Shrink) return std::max(ratio.x, ratio.y);
    // A weighted geometric mean: ratios of 4 and 1 with a share of 0.5 give 2 * 1 = 2.
    return std::pow(ratio.x, 1 - scaler->m_match) * std::pow(ratio.y, scaler->m_match);
}

}
