#pragma once
#include "core/Engine.h"

// Spreads long work, such as generating the track, over several frames. To wait for the next frame if the current frame
// has taken too long:
//   if (FrameTimeSentinal::IsFramerateImportant()) co_await NextFrame();
class FrameTimeSentinal {
public:
    // Returns the time when the current frame began, right after the display had shown the previous frame.
    static double RealTimeAtEndOfLastFrame() { return Clock::UnscaledTime(); }
    // Returns the seconds since the current frame began. Always 0 if Clock::Repeatable() is true, because the clock
    // then stands still during a frame.
    static float FrameDurationSoFar() { return float(Clock::RealTime() - RealTimeAtEndOfLastFrame()); }
    // Despite its name, returns true if the current frame has already taken too long. Always false outside a run.
    static bool IsFramerateImportant();
};

// Limits the time per frame for filling and emptying object pools, in the menus as well as during a run.
class PoolFrameTimeSentinal : public FrameTimeSentinal {
public:
    static bool IsFramerateImportant() { return FrameDurationSoFar() > longestWork; }

private:
    static constexpr float longestWork = 0.025f; // at 30 frames per second, a frame lasts 0.033 seconds
};
