#pragma once
#include "core/Engine.h"

namespace Quovell {

// Waits while a condition is true, but no longer than a time-out.
class CoroutineLoopWrapper {
public:
    // The clock that measures how long a CoroutineLoopWrapper has waited
    ENUMERATION(UpdateType, Delta, UnscaledDelta, FixedDelta, FixedUnscaledDelta)

    CoroutineLoopWrapper(std::function<bool()> loopCondition, float timeoutSeconds,
                         UpdateType updateType = UpdateType::Delta, std::function<void()> timeoutCallback = {},
                         const std::function<void()>& startCallback = {});

    // Call this once per frame. Returns true while the calling routine should go on waiting.
    bool Step();
    void Reset() { m_timerSeconds = m_timeoutSeconds; }
    // Waits while a condition is true, here for at most 5 seconds:
    //    co_await CoroutineLoopWrapper::Run({[this] { return m_busy; }, 5});
    static Routine Run(CoroutineLoopWrapper loop);

private:
    float (*m_timeUpdate)();
    std::function<bool()> m_loopCondition;
    std::function<void()> m_timeoutCallback;
    float m_timeoutSeconds, m_timerSeconds;
};

}
