#pragma once
#include <cstdint>

namespace engine {

// The game's clock. Times are in seconds, unless the function's name says otherwise.
class Clock {
public:
    static int Frame() { return s_now.frame; }
    // Game time since the last frame: the real time, limited to the maximum frame time and multiplied by the time
    // scale.
    static float FrameTime() { return s_now.frameTime; }
    // The real time since the last frame. Unlike FrameTime, it has no maximum and ignores the time scale.
    static float UnscaledFrameTime() { return s_now.unscaledFrameTime; }
    static float SmoothedFrameTime() { return s_now.smoothedFrameTime; }

    static double Time() { return s_now.time; }                 // game time: the sum of the frame times
    static double UnscaledTime() { return s_now.unscaledTime; } // real time: the sum of the unscaled frame times
    static double TimeSinceSceneLoad() { return s_now.time - s_now.sceneLoadTime; }
    // Real time since start-up. Advances even during a frame, except in tests and other repeatable runs.
    static double RealTime();

    // The speed of game time; 1 is normal. At 0, fixed steps stop, but updates, routines, input and drawing go on.
    static float Scale() { return s_now.scale; }
    // Takes effect in the next frame. 0.5 is half speed.
    static void SetScale(float scale) { s_now.scale = scale > 0 ? scale : 0; }
    // The game time between two fixed steps.
    static float FixedStep() { return s_now.fixedStep; }
    static void SetFixedStep(float seconds) { s_now.fixedStep = seconds > 0.0001f ? seconds : 0.0001f; }
    static float UnscaledFixedStep() { return s_now.scale > 0 ? s_now.fixedStep / s_now.scale : s_now.fixedStep; }
    static float MaximumFrameTime() { return s_now.maximumFrameTime; }
    static void SetMaximumFrameTime(float seconds) { s_now.maximumFrameTime = seconds; }

    // If true, clocks advance only between frames, by the seconds that are passed to World::Frame. So a run can be
    // repeated exactly. True by default.
    static bool Repeatable() { return s_now.repeatable; }
    static void SetRepeatable(bool repeatable);

    // The date and time of the device, in milliseconds since 1970 (UTC).
    static std::int64_t DeviceMilliseconds();
    // Changes the date and time of the game, which then advance as usual. The device's real clock is not changed.
    static void SetDeviceMilliseconds(std::int64_t milliseconds);

private:
    friend class World;
    friend class Scene;
    static void Reset();
    static void Advance(float realSeconds);
    static bool TakeFixedStep();

    struct State {
        int frame = 0;
        float frameTime = 0, unscaledFrameTime = 0, smoothedFrameTime = 0;
        double time = 0, unscaledTime = 0, sceneLoadTime = 0, fixedTimeDue = 0;
        float scale = 1, fixedStep = 0.02f, maximumFrameTime = 0.0333f;
        bool repeatable = true;
        double steadyAtFrame = 0;
        std::int64_t deviceAtStart = 0, deviceOffset = 0;
    };
    static State s_now;
};

}
