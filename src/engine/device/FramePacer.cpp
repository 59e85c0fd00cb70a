#include "engine/device/FramePacer.h"
#include <algorithm>
#include <thread>
#include <utility>

namespace engine {

float FramePacer::AwaitFrame(int framesPerSecond) {
    constexpr int fastestDisplay = 240;
    const auto period =
        SteadyClock::duration(std::chrono::seconds(1)) / (framesPerSecond > 0 ? framesPerSecond : fastestDisplay);
    // Count from the previous due time, so that small delays don't add up. After a long delay, don't rush to make up
    // for the missed frames.
    m_due = std::max(m_due + period, SteadyClock::now() - period / 2);
    std::this_thread::sleep_until(m_due);

    const SteadyClock::time_point now = SteadyClock::now();
    return std::chrono::duration<float>(now - std::exchange(m_last, now)).count();
}

}
