#include "spare/common/ui/motion/ScaleAnimator.h"

REGISTER_TYPE(ScaleAnimator);

void ScaleAnimator::Run(bool forwards, LoopType looping) {
    m_forwards = forwards;
    m_loopingType = looping;
    if (!m_animation && GetObject().Active()) m_animation = StartRoutine(Animate());
}

Routine ScaleAnimator::Animate() {
    for (;;) {
        const bool goesOn = Advance();
        const float share = m_scaleAnimation.Evaluate(InverseLerp(0, m_animateDuration, m_currentTime));
        GetObject().SetLocalScale(LerpUnclamped(m_startScale, m_endScale, share));
        if (!goesOn) co_return;
        co_await NextFrame();
    }
}

// Advances m_currentTime by one frame. Returns false when the animation has ended.
// A loop lasts at least one frame, even if m_animateDuration is shorter.
bool ScaleAnimator::Advance() {
    const float step = Clock::FrameTime();
    const float time = m_currentTime + (m_forwards ? step : -step);
    m_currentTime = Clamp(time, 0, m_animateDuration);
    if (time == m_currentTime) return true;
    if (m_loopingType == LoopType::Clamp) return false;

    if (m_loopingType == LoopType::PingPong) m_forwards = !m_forwards;
    m_currentTime = Clamp(m_forwards ? step : m_animateDuration - step, 0, m_animateDuration);
    return true;
}
