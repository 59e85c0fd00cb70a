#pragma once
#include "engine/base/Enumeration.h"
#include "engine/base/Tracked.h"
#include <chrono>

namespace engine {

ENUMERATION(CounterUnit, Undefined, Nanoseconds, Bytes, Count, Percent, Hertz)
ENUMERATION(CounterCategory, Render, Scripts, Gui, Physics, Animation, Ai, Audio, Video, Particles, Lighting, Network,
            Loading, Vr, Input, Memory, VirtualTexturing, Internal)

class CounterRecorder;

// A value that is added up over each frame, such as the number of draw calls. CounterRecorders record it. Use counters
// only on the main thread.
class PerformanceCounter : public Tracked {
public:
    // Measures the time from its construction to its destruction and adds it to the counter. The counter may be null.
    class Timing {
    public:
        explicit Timing(PerformanceCounter* counter) : m_counter(counter) {
            if (counter) m_start = std::chrono::steady_clock::now();
        }
        Timing(const Timing&) = delete;
        ~Timing() {
            if (m_counter) m_counter->Add((std::chrono::steady_clock::now() - m_start) / std::chrono::nanoseconds(1));
        }

    private:
        Ref<PerformanceCounter> m_counter;
        std::chrono::steady_clock::time_point m_start;
    };
    // A function that returns a present value, such as the used memory. It is called only twice a second, so it may be
    // slow.
    using Gauge = std::int64_t (*)();

    PerformanceCounter(CounterCategory category, std::string name, CounterUnit unit, Gauge gauge = nullptr)
        : m_category(category), m_name(std::move(name)), m_unit(unit), m_gauge(gauge) {}

    CounterCategory Category() const { return m_category; }
    const std::string& Name() const { return m_name; }
    CounterUnit Unit() const { return m_unit; }
    bool IsRecorded() const { return !m_recorders.empty(); }
    void Add(std::int64_t amount) { m_sum += amount; }

    // Called by the World at the end of each frame. Gives the frame's value of each counter to the CounterRecorders of
    // that counter.
    static void EndFrame();

private:
    friend class CounterRecorder;
    void Attach(CounterRecorder& recorder);
    void HandOutSample();

    CounterCategory m_category;
    std::string m_name;
    CounterUnit m_unit;
    Gauge m_gauge;

    std::vector<CounterRecorder*> m_recorders; // each removes itself when it stops
    std::int64_t m_sum = 0;
    double m_nextLookUp = 0;
};

// Records a counter's value in each frame from Start() to Stop(). When the recorder is full, it drops the oldest
// values. With a null counter, it records nothing.
class CounterRecorder {
public:
    CounterRecorder(Ref<PerformanceCounter> counter, int capacity) : m_counter(counter), m_capacity(capacity) {}
    CounterRecorder(const CounterRecorder&) = delete;
    ~CounterRecorder() { Stop(); }

    bool Valid() const { return bool(m_counter); }
    CounterUnit Unit() const { return m_counter ? m_counter->Unit() : CounterUnit::Undefined; }
    std::span<const std::int64_t> Samples() const { return m_samples; } // the oldest first

    void Start();
    void Stop();
    void Reset() { m_samples.clear(); }

private:
    friend class PerformanceCounter;
    void Take(std::int64_t sample);

    Ref<PerformanceCounter> m_counter;
    int m_capacity;
    std::vector<std::int64_t> m_samples;
};

// The timer frequencies of the processor and the graphics card. Always 0 ("unknown"), because the engine doesn't
// measure them.
struct FrameTimers {
    std::uint64_t cpuFrequency = 0, gpuFrequency = 0;
};

}
