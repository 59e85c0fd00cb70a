/*
 * Circles a target around its resting position in a routine, and starting a new shake first stops
 * the running one.
 */
#include "common/ui/motion/QVShake.h"
#include "engine/ui/Rectangle.h"
#include <cmath>

REGISTER_TYPE(QVShake);
DOWNLOADABLE(QVShake, BeginShake, EndShake);

void QVShake::OnEnable() {
    if (m_shakeOnEnable) BeginShake();
}

void QVShake::BeginShake() {
    EndShake();
    if (!GetObject().Active()) return;
    m_shaking = StartRoutine(Shake(m_target ? m_target->GetObject() : GetObject()));
    OnShakeBegin();
}

void QVShake::EndShake() { StopRoutine(m_shaking); }

Routine QVShake::Shake(Ref<Object> target) {
    {
        const Vector3 place = target->Position();
        // Puts the target back when the inner block is left, so listeners of OnShakeEnd find it in
        // its old place.
        const Finally putBack([target, place] {
            if (target) target->SetPosition(place);
        });
        for (float elapsed = 0; elapsed < m_duration; elapsed += Clock::FrameTime()) {
            // The angle follows the game clock, so a speed of 6.28 gives about one turn per
            // second.
            const double angle = Clock::Time() * m_shakeSpeed;
            target->SetPosition(place + m_shakeIntensity * Vector3(std::sin(angle), std::cos(angle), 0));
            co_await NextFrame();
        }
    }
    m_shaking = {};
    OnShakeEnd();
}
