/*
 * Implements a wait that ends when its condition turns false or its time is used up. Run calls
 * Step once per frame, and Step takes the elapsed time off the timer before it tests the
 * condition.
 */
#include "spare/core/routines/CoroutineLoopWrapper.h"

namespace Quovell {

static auto TimeSource(CoroutineLoopWrapper::UpdateType type) {
    // The enumeration value is the index, so this order must match UpdateType.
    constexpr std::array sources{&Clock::FrameTime, &Clock::UnscaledFrameTime, &Clock::FixedStep,
                                 &Clock::UnscaledFixedStep};
    if (std::size_t(type) >= sources.size()) throw std::out_of_range("Provided TimeType is not handled.");
    return sources[std::size_t(type)];
}

CoroutineLoopWrapper::CoroutineLoopWrapper(std::function<bool()> loopCondition, float timeoutSeconds,
                                           UpdateType updateType, std::function<void()> timeoutCallback,
                                           const std::function<void()>& startCallback)
    : m_timeUpdate(TimeSource(updateType)), m_loopCondition(std::move(loopCondition)),
      m_timeoutCallback(std::move(timeoutCallback)), m_timeoutSeconds(timeoutSeconds), m_timerSeconds(timeoutSeconds) {
    if (startCallback) startCallback();
}

bool CoroutineLoopWrapper::Step() {
    // Tested before the condition: with a time-out of 1 and frames of 0.4 seconds, the timer goes
    // to 0.6, 0.2 and -0.2, and the fourth Step reports the time-out.
    if (m_timerSeconds <= 0) {
        if (m_timeoutCallback) m_timeoutCallback();
        return false;
    }
    m_timerSeconds -= m_timeUpdate();
    return m_loopCondition();
}

Routine CoroutineLoopWrapper::Run(CoroutineLoopWrapper loop) {
    while (loop.Step()) co_await NextFrame();
}

}
