/*
 * Blends each axis between its two scales along a cosine.
 */
#include "spare/common/ui/ornaments/Squisher.h"

REGISTER_TYPE(Squisher);

void Squisher::OnUpdate() {
    // The cosine below repeats every 2 units, so wrapping here causes no jump.
    m_timer = glm::mod(m_timer + m_frequency * Clock::FrameTime(), 2.0f);
    const Vector3 share = (glm::cos((m_timer + m_offset) * pi) + 1.0f) / 2.0f;
    GetObject().SetLocalScale(glm::mix(m_minScale, m_maxScale, share));
}
