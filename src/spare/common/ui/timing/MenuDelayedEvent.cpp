/*
 * Runs m_OnWaitOver from a routine, whose handle also shows whether a timer is running.
 */
#include "spare/common/ui/timing/MenuDelayedEvent.h"

REGISTER_TYPE(MenuDelayedEvent);

void MenuDelayedEvent::OnEnable() {
    // A wait of 0 starts no timer here, but a direct call of StartTimer still does.
    if (m_wait > 0 && m_startTimerOnEnable) StartTimer();
}

void MenuDelayedEvent::StartTimer() {
    if (m_triggerEventCoroutine) return;
    const Wait wait = m_useScaledTime ? Seconds(m_wait) : RealSeconds(m_wait);
    m_triggerEventCoroutine = StartRoutine(CallAfter(wait, [this] { m_OnWaitOver(); }));
}
