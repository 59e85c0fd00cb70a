#include "engine/base/Clock.h"
#include <algorithm>
#include <chrono>

namespace engine {
namespace {

double SteadySeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

std::int64_t SystemMilliseconds() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

}

Clock::State Clock::s_now{.deviceAtStart = SystemMilliseconds()};

double Clock::RealTime() { return s_now.unscaledTime + (s_now.repeatable ? 0 : SteadySeconds() - s_now.steadyAtFrame); }

void Clock::SetRepeatable(bool repeatable) {
    s_now.repeatable = repeatable;
    s_now.steadyAtFrame = SteadySeconds();
}

std::int64_t Clock::DeviceMilliseconds() {
    const std::int64_t counted = s_now.deviceAtStart + std::int64_t(s_now.unscaledTime * 1000);
    return (s_now.repeatable ? counted : SystemMilliseconds()) + s_now.deviceOffset;
}

void Clock::SetDeviceMilliseconds(std::int64_t milliseconds) {
    s_now.deviceOffset += milliseconds - DeviceMilliseconds();
}

void Clock::Reset() { s_now = {.deviceAtStart = SystemMilliseconds()}; }

void Clock::Advance(float realSeconds) {
    constexpr float smoothing = 0.2f;
    State& now = s_now;
    ++now.frame;
    now.unscaledFrameTime = realSeconds;
    now.frameTime = std::min(realSeconds, now.maximumFrameTime) * now.scale;
    const bool startsAnew = now.frame == 1 || now.frameTime == 0;
    now.smoothedFrameTime += (now.frameTime - now.smoothedFrameTime) * (startsAnew ? 1 : smoothing);
    now.time += now.frameTime;
    now.unscaledTime += realSeconds;
    now.fixedTimeDue += now.frameTime;
    if (!now.repeatable) now.steadyAtFrame = SteadySeconds();
}

bool Clock::TakeFixedStep() {
    if (s_now.frameTime == 0 || s_now.fixedTimeDue < s_now.fixedStep) return false;
    s_now.fixedTimeDue -= s_now.fixedStep;
    return true;
}

}
