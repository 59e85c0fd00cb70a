#pragma once
#include <chrono>

namespace engine {

// Limits the frame rate, even if the display doesn't. Owned by the Application.
class FramePacer {
public:
    // Sleeps until the next frame is due. Returns the real seconds since the last frame.
    float AwaitFrame(int framesPerSecond);

private:
    using SteadyClock = std::chrono::steady_clock;

    SteadyClock::time_point m_last = SteadyClock::now(), m_due = m_last;
};

}
