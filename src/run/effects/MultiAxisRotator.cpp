#include "run/effects/MultiAxisRotator.h"
#include "engine/device/Screen.h"

REGISTER_TYPE(MultiAxisRotator);

void MultiAxisRotator::OnUpdate() {
    if (Screen::QualityLevel() == 0 || !m_particleSystem || !m_particleSystem->IsPlaying()) return;
    const Quaternion now = GetObject().LocalRotation();
    GetObject().SetLocalRotation(Slerp(now, now * FromEuler(m_angleVelocity), Clock::FrameTime() * m_multiplier));
}
