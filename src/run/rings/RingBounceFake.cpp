#include "run/rings/RingBounceFake.h"

namespace {
constexpr float gravity = 15, forwardSpeed = 32;
}

void RingBounceFake::ResetBounce(Vector3 from, float /*runnerSpeed*/, Vector3 forward) {
    m_position = from;
    m_velocity = forward * forwardSpeed + RandomEjection(7, 10);
}

void RingBounceFake::UpdateBounce() {
    m_velocity.y -= gravity * Clock::FrameTime();
    m_position += m_velocity * Clock::FrameTime();
}
