/*
 * Moves from the object's position by half the vector between corners 0 and 1: an edge of 80 adds
 * 40.
 */
#include "progress/store/pictures/RewardIcon.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include <array>

REGISTER_TYPE(RewardIcon);

void RewardIcon::Reset() {
    const std::array<Vector3, 4> corners = GetRectangle().WorldCorners();
    m_emitPosition = GetObject().Position() + (corners[1] - corners[0]) / 2.0f;
}
