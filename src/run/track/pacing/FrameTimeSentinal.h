#pragma once
#include "core/Engine.h"

// Tells work that is spread over frames when to stop for this one. Neither ever says so in a repeatable run.
//   if (FrameTimeSentinal::IsFramerateImportant()) co_await NextFrame();
class FrameTimeSentinal {
public:
    // The wait for the display between two frames does not count.
    static double RealTimeAtEndOfLastFrame() { return Clock::UnscaledTime(); }
    static float FrameDurationSoFar() { return float(Clock::RealTime() - RealTimeAtEndOfLastFrame()); }
    // During a run.
    static bool IsFramerateImportant();

protected:
    static constexpr float longestWork = 0.025f; // leaves a quarter of a frame to thirty frames a second
};

// The same for filling and emptying pools, which holds in the menus too.
class PoolFrameTimeSentinal : public FrameTimeSentinal {
public:
    static bool IsFramerateImportant() { return FrameDurationSoFar() > longestWork; }
};
