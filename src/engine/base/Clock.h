#pragma once
#include <cstdint>

namespace engine {

// The one clock of the world, in seconds. Readings are doubles, frame times floats.
class Clock {
public:
    static int Frame() { return s_now.frame; }
    // Real time since the last frame, at most the maximum frame time, times the time scale.
    static float FrameTime() { return s_now.frameTime; }
    static float UnscaledFrameTime() { return s_now.unscaledFrameTime; } // not limited
    static float SmoothedFrameTime() { return s_now.smoothedFrameTime; }

    static double Time() { return s_now.time; }                 // game time: the sum of the frame times
    static double UnscaledTime() { return s_now.unscaledTime; } // real time at the start of this frame
    static double TimeSinceSceneLoad() { return s_now.time - s_now.sceneLoadTime; }
    // Real time since start-up. It moves within a frame, for frame budgets, unless the run is repeatable.
    static double RealTime();

    // A new scale counts from the next frame. At 0 steps, routines, input and drawing go on; fixed steps stop.
    static float Scale() { return s_now.scale; }
    static void SetScale(float scale) { s_now.scale = scale > 0 ? scale : 0; }
    // The game time between two fixed steps.
    static float FixedStep() { return s_now.fixedStep; }
    static void SetFixedStep(float seconds) { s_now.fixedStep = seconds > 0.0001f ? seconds : 0.0001f; }
    static float UnscaledFixedStep() { return s_now.scale > 0 ? s_now.fixedStep / s_now.scale : s_now.fixedStep; }
    static void SetMaximumFrameTime(float seconds) { s_now.maximumFrameTime = seconds; }

    // In a repeatable run all clocks move between frames only, by the time that the world is given. A world starts so.
    static bool Repeatable() { return s_now.repeatable; }
    static void SetRepeatable(bool repeatable);

    // What the device's own clock shows: UTC since 1970. Once set, it goes on from there.
    static std::int64_t DeviceMilliseconds();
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
