#pragma once
#include <chrono>

namespace engine {

// Keeps frames from coming faster than a rate, also where the display does not. The application owns it.
class FramePacer {
public:
    // Sleeps until the next frame is due, and answers with the real seconds since the last one.
    float AwaitFrame(int framesPerSecond);

private:
    using SteadyClock = std::chrono::steady_clock;

    SteadyClock::time_point m_last = SteadyClock::now(), m_due = m_last;
};

}
