#include "menus/characters/screen/CanvasGroupFaderLoop.h"
#include "engine/ui/CanvasGroup.h"

REGISTER_TYPE(CanvasGroupFaderLoop);

void CanvasGroupFaderLoop::OnEnable() {
    if (m_triggerOnEnable) BeginFade(/*forceStart=*/false);
}

void CanvasGroupFaderLoop::BeginFade(bool forceStart) {
    if (forceStart) EndFade();
    if (!m_fadingCoroutine && m_loopLength > 0) m_fadingCoroutine = StartRoutine(Fade());
}

Routine CanvasGroupFaderLoop::Fade() {
    for (float phase = 0;; phase = std::fmod(phase + Clock::FrameTime() / m_loopLength, 2.0f)) {
        m_target->SetAlpha(1 - std::abs(1 - phase));
        co_await NextFrame();
    }
}
