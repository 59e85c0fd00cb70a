/*
 * Runs at most one alpha fade at a time as a routine, with m_isFading as the lock that Begin
 * checks.
 */
#include "common/ui/timing/CanvasGroupFader.h"
#include "engine/ui/CanvasGroup.h"

REGISTER_TYPE(CanvasGroupFader);
DOWNLOADABLE(CanvasGroupFader, Fade, FadeOut, Trigger_Fade);

void CanvasGroupFader::OnEnable() {
    if (m_triggerOnEnable) Begin(m_fadingBackwards);
}

void CanvasGroupFader::OnDisable() {
    // A stopped routine never reaches its own reset, and Begin would then refuse every later fade.
    m_isFading = false;
    StopRoutines();
}

void CanvasGroupFader::Begin(bool backwards) {
    if (m_isFading) return;
    m_fadingBackwards = backwards;
    StartRoutine(FadeAnimation());
}

Routine CanvasGroupFader::FadeAnimation() {
    m_isFading = true;
    m_onFadeStart();
    if (m_delay > 0) co_await Seconds(m_fadingBackwards ? 0 : m_delay);

    const float to = m_fadingBackwards ? 0 : 1;
    // With a length of 0 the loop is skipped and the final alpha is set at once.
    for (float elapsed = 0; elapsed < m_fadeLength;) {
        m_target->SetAlpha(Lerp(1 - to, to, elapsed / m_fadeLength));
        elapsed += Clock::FrameTime();
        co_await NextFrame();
    }
    m_target->SetAlpha(to);
    // Cleared before the listeners run, so that one of them can start the next fade.
    m_isFading = false;
    m_onFadeComplete();
}
