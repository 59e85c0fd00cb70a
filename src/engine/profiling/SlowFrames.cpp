#include "engine/base/Clock.h"
#include "engine/base/Setting.h"
#include "engine/base/StartupTask.h"
#include "engine/profiling/EngineCounters.h"
#include "engine/scene/World.h"
#include <cstdio>
#include <ctime>
#include <fmt/format.h>

namespace engine {
namespace {

Setting<float> shortest("slow-frames", 0,
                        "prints each frame that takes more than this many milliseconds, with its parts");

double ProcessorMilliseconds() {
    timespec used{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
    return used.tv_sec * 1e3 + used.tv_nsec * 1e-6;
}

// Prints each slow frame with the times of its parts. It does so when the next frame begins, because only then are all
// counters complete.
class SlowFrames : public Tracked {
public:
    static void Start() {
        if (shortest() > 0) World::During(Stage::Input, Bind<&SlowFrames::Tell>(&Shared<SlowFrames>()));
    }

    SlowFrames() {
        for (const Ref<PerformanceCounter> part : EngineCounters::Times())
            m_parts.emplace_back(new Part{part, {part, 1}})->recorder.Start();
    }

    void Tell() {
        const double before = std::exchange(m_processorTime, ProcessorMilliseconds());
        const double worked = m_processorTime - before;
        if (worked < shortest()) return;
        std::string text = fmt::format("Frame {} at {:.2f} s: {:.0f} ms of work in {:.0f}", Clock::Frame() - 1,
                                       Clock::UnscaledTime(), worked, MillisecondsOf(*m_parts.front()));
        for (const std::unique_ptr<Part>& part : std::span(m_parts).subspan(1))
            if (const double time = MillisecondsOf(*part); time >= 1)
                text += fmt::format(", {} {:.0f}", part->counter->Name(), time);
        std::fputs((text + '\n').c_str(), stderr); // not to the log, which the game switches off
    }

private:
    struct Part {
        Ref<PerformanceCounter> counter;
        CounterRecorder recorder;
    };

    static double MillisecondsOf(const Part& part) {
        return part.recorder.Samples().empty() ? 0 : part.recorder.Samples().back() * 1e-6;
    }

    std::vector<std::unique_ptr<Part>> m_parts; // the first measures the time of the whole frame
    double m_processorTime = 0;
};

const StartupTask start(StartupTask::ProgramStart, &SlowFrames::Start);

}
}
