/*
 * Moves an object to a new random offset from its stored rest position at each update, and puts it
 * back when the time is up.
 */
#include "engine/graphics/renderers/PositionShake.h"
#include "engine/base/Clock.h"
#include "engine/maths/CosmeticChance.h"
#include "engine/scene/Object.h"

namespace engine {

REGISTER_TYPE(PositionShake);

void PositionShake::Start(float seconds, Vector3 strength) {
    // Restores the position first, or m_rest would be taken from a shaken one.
    Stop();
    m_rest = GetObject().LocalPosition();
    m_strength = strength;
    m_seconds = m_timeLeft = seconds;
}

void PositionShake::Stop() {
    if (Shaking()) GetObject().SetLocalPosition(m_rest);
    m_timeLeft = 0;
    m_paused = false;
}

void PositionShake::OnUpdate() {
    if (!Shaking() || m_paused || Clock::FrameTime() == 0) return;
    if (m_timeLeft <= Clock::FrameTime()) return Stop();
    m_timeLeft -= Clock::FrameTime();
    RandomGenerator& chance = CosmeticChance();
    const Vector3 way{chance.NextFloat(-1, 1), chance.NextFloat(-1, 1), chance.NextFloat(-1, 1)};
    // With 0.1 of 0.4 seconds left, each axis moves by at most a quarter of its strength.
    GetObject().SetLocalPosition(m_rest + way * m_strength * (m_timeLeft / m_seconds));
}

}
