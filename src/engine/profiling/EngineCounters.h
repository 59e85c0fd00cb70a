#pragma once
#include "engine/base/Shared.h"
#include "engine/profiling/PerformanceCounter.h"
#include <memory>

namespace engine {

// The counters that the engine fills: times of the parts of a frame, what is drawn, memory and numbers of things. They
// are made when the first is asked for; until then each place that would count costs one comparison.
class EngineCounters {
public:
    enum class Id {
        WholeFrame,
        FixedSteps,
        Steps,
        LateSteps,
        Routines,
        PhysicsSteps,
        Drawing,
        Presenting,
        Waiting,
        DrawCalls,
        Triangles,
        Vertices,
        InstancedDrawCalls,
        Loading,
        Answers,
        Pointers,
        Animation,
        Effects,
        Layout,
        FirstDraws,
        TextureUploads,
        MeshUploads,
        Glyphs,
    };

    EngineCounters();

    // None for a counter that this engine does not have.
    static Ref<PerformanceCounter> Find(CounterCategory category, std::string_view name);
    static std::vector<Ref<PerformanceCounter>> Times(); // of the parts of a frame; the first is the whole

    static PerformanceCounter* IfRecorded(Id id) {
        const EngineCounters* made = SharedIfMade<EngineCounters>();
        return made && made->m_counters[int(id)]->IsRecorded() ? made->m_counters[int(id)].get() : nullptr;
    }
    static void Time(Id id, const auto& work) {
        const PerformanceCounter::Timing timing(IfRecorded(id));
        work();
    }
    static void CountDraw(std::int64_t vertices, std::int64_t instances);

private:
    std::vector<std::unique_ptr<PerformanceCounter>> m_counters; // by Id, then those that are looked up
};

}
