#pragma once
#include "engine/base/Shared.h"
#include "engine/profiling/PerformanceCounter.h"
#include <memory>

namespace engine {

// The engine's performance counters, such as draw calls and the times of the parts of a frame. They cost almost nothing
// until a tool asks for one.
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
        UsedTextures,
    };

    EngineCounters();

    // Returns null if the engine has no such counter.
    static Ref<PerformanceCounter> Find(CounterCategory category, std::string_view name);
    // Returns all counters that measure times. The first counter measures the time of the whole frame.
    static std::vector<Ref<PerformanceCounter>> Times();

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
    // One counter for each Id, in the same order as the Ids. Then the counters for memory and for numbers of objects.
    std::vector<std::unique_ptr<PerformanceCounter>> m_counters;
};

}
