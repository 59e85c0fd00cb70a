#pragma once
#include "core/Engine.h"

namespace Quovell {

// A wait that lasts while a condition holds, but no longer than a time-out.
class CoroutineLoopWrapper {
public:
    // Which time a step counts for.
    ENUMERATION(UpdateType, Delta, UnscaledDelta, FixedDelta, FixedUnscaledDelta)

    CoroutineLoopWrapper(std::function<bool()> loopCondition, float timeoutSeconds,
                         UpdateType updateType = UpdateType::Delta, std::function<void()> timeoutCallback = {},
                         const std::function<void()>& startCallback = {});

    // False once it is over.
    bool Step();
    void Reset() { m_timerSeconds = m_timeoutSeconds; }
    // A step in every frame: co_await CoroutineLoopWrapper::Run({[this] { return m_busy; }, 5});
    static Routine Run(CoroutineLoopWrapper loop);

private:
    float (*m_timeUpdate)();
    std::function<bool()> m_loopCondition;
    std::function<void()> m_timeoutCallback;
    float m_timeoutSeconds, m_timerSeconds;
};

}
