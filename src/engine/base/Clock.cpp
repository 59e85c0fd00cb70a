/*
 * Keeps all clock values in one static state. Reset starts it anew, Advance moves it on by one
 * frame, and TakeFixedStep then uses up the game time that Advance has added to fixedTimeDue. In
 * repeatable runs, the readings depend only on the seconds passed to Advance, not on the system's
 * clocks.
 */
#include "engine/base/Clock.h"
#include "engine/base/Loader.h"
#include "engine/base/Setting.h"
#include <algorithm>
#include <chrono>
#include <cstdio>

namespace engine {
namespace {

double SteadySeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

std::int64_t SystemMilliseconds() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

// The device's date and time when the game starts, in milliseconds since 1970 (UTC). `Real` means the true time. The
// option `--set now=2027-01-04T09:00Z` pretends another time.
enum class DeviceTime : std::int64_t { Real = -1 };

void LoadAuthored(DeviceTime& moment, const Authored& data, Loader& loader) {
    using namespace std::chrono;
    int y = 0;
    unsigned m = 0, d = 0, hour = 0, minute = 0, second = 0;
    const int read = std::sscanf(data.text.c_str(), "%4d-%2u-%2uT%2u:%2u:%2u", &y, &m, &d, &hour, &minute, &second);
    const year_month_day date = year(y) / month(m) / day(d);
    // Five fields are enough, because the seconds may be left out and then stay 0. The date check
    // also refuses days such as February 30.
    if (read < 5 || !data.text.ends_with('Z') || !date.ok() || y < 1970 || hour > 23 || minute > 59 || second > 59)
        return loader.Mistake(data, "a moment is written like 2027-01-04T09:00Z");
    const auto time = sys_days(date) + hours(hour) + minutes(minute) + seconds(second);
    moment = DeviceTime(duration_cast<milliseconds>(time.time_since_epoch()).count());
}

Setting<DeviceTime> startTime("now", DeviceTime::Real,
                              "the device's date and time at the start, such as 2027-01-04T09:00Z");

}

Clock::State Clock::s_now{.deviceAtStart = SystemMilliseconds()};

// Adds the time that has passed since the frame began, which is why Advance and SetRepeatable
// renew steadyAtFrame.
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
    // DeviceMilliseconds already contains the old offset, so only the difference is added. With a
    // reading of 5000 and an offset of 4000, setting 6000 makes the offset 5000.
    s_now.deviceOffset += milliseconds - DeviceMilliseconds();
}

void Clock::Reset() {
    s_now = {.deviceAtStart = SystemMilliseconds()};
    // Must come after the new state is in place, which would otherwise clear the offset again.
    if (startTime() != DeviceTime::Real) SetDeviceMilliseconds(std::int64_t(startTime()));
}

void Clock::Advance(float realSeconds) {
    constexpr float smoothing = 0.2f;
    State& now = s_now;
    ++now.frame;
    now.unscaledFrameTime = realSeconds;
    // The limit applies before the scale: 0.1 real seconds with a maximum of 0.0333 and a scale of
    // 0.5 give 0.01665.
    now.frameTime = std::min(realSeconds, now.maximumFrameTime) * now.scale;
    const bool startsAnew = now.frame == 1 || now.frameTime == 0;
    // Moves a fifth of the way to the new value: from 0.02, a frame of 0.03 gives 0.022. The first
    // frame and frames without game time are taken over directly.
    now.smoothedFrameTime += (now.frameTime - now.smoothedFrameTime) * (startsAnew ? 1 : smoothing);
    now.time += now.frameTime;
    now.unscaledTime += realSeconds;
    now.fixedTimeDue += now.frameTime;
    if (!now.repeatable) now.steadyAtFrame = SteadySeconds();
}

bool Clock::TakeFixedStep() {
    // Time left over is kept for later frames. With steps of 0.02 and frames of 0.03, the first
    // frame has one step and leaves 0.01, and the second has two. The test for 0 holds back steps
    // that are still due while game time stands still.
    if (s_now.frameTime == 0 || s_now.fixedTimeDue < s_now.fixedStep) return false;
    s_now.fixedTimeDue -= s_now.fixedStep;
    return true;
}

}
