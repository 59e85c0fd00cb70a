#include "common/ui/timing/VessaEventTimer.h"
#include <utility>

REGISTER_TYPE(VessaEventTimer);

void VessaEventTimer::Run(float duration) {
    m_timer = duration;
    if (m_isRunning) m_timerReset();
    else StartRoutine(CountDown());
}

void VessaEventTimer::Abort() {
    m_timer = 0;
    m_isRunning = false;
    StopRoutines();
}

Routine VessaEventTimer::CountDown() {
    m_isRunning = true;
    m_timerRun();
    while (m_timer > 0) {
        m_timer -= Clock::FrameTime();
        co_await NextFrame();
    }
    // Reset m_isRunning before calling m_timerFinished, because a listener may start the timer again.
    if (std::exchange(m_isRunning, false)) m_timerFinished();
}
