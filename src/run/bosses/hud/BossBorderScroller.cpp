/*
 * Shifts the object along x every frame by an offset that wraps at m_scrollAmount.
 */
#include "run/bosses/hud/BossBorderScroller.h"

REGISTER_TYPE(BossBorderScroller);

void BossBorderScroller::OnUpdate() {
    // std::fmod with a divisor of 0 gives NaN, which would lose the position.
    if (m_scrollAmount != 0)
        m_offset = std::fmod(m_offset + m_scrollSpeed * Clock::UnscaledFrameTime(), m_scrollAmount);
    PlaceAt(m_positionX + m_offset);
}

void BossBorderScroller::PlaceAt(float x) const {
    Vector3 position = GetObject().LocalPosition();
    position.x = x;
    GetObject().SetLocalPosition(position);
}
