/*
 * Builds the engine's counters from a table and gives access to them. The constructor turns each
 * row into a PerformanceCounter, and Find() and Times() hand out references to these. Rows without
 * a gauge are fed by engine code through IfRecorded(), as in CountDraw(). Rows with a gauge
 * compute their value from the process, the heap, the assets or the scene when it is looked up.
 */
#include "engine/profiling/EngineCounters.h"
#include "engine/animation/Clip.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Mesh.h"
#include "engine/graphics/assets/Texture.h"
#include "engine/scene/Scene.h"
#include <fstream>
#include <malloc.h>
#include <unistd.h>

namespace engine {
namespace {

std::int64_t ResidentBytes() {
    std::int64_t pages = 0, residentPages = 0;
    // The first two numbers in statm are the total and the resident size in pages, hence the
    // factor below. If the file cannot be read, the result is 0.
    std::ifstream("/proc/self/statm") >> pages >> residentPages;
    return residentPages * sysconf(_SC_PAGESIZE);
}

std::int64_t UsedHeap() {
    const auto heap = mallinfo2();
    // Blocks that malloc maps on their own are counted in hblkhd but not in uordblks, so both are
    // needed.
    return heap.uordblks + heap.hblkhd;
}

std::int64_t ReservedHeap() {
    const auto heap = mallinfo2();
    return heap.arena + heap.hblkhd;
}

// `figure` is a plain function pointer, so the lambdas passed in must not capture anything.
// Callers name T, because it cannot be deduced from a lambda.
template <class T> std::int64_t SumOver(std::int64_t (*figure)(const T&)) {
    std::int64_t sum = 0;
    for (const Ref<Asset>& asset : Asset::All())
        if (asset->GetType().IsA(T::s_type)) sum += figure(static_cast<const T&>(*asset));
    return sum;
}

template <class T> std::int64_t CountOf() {
    return SumOver<T>([](const T&) -> std::int64_t { return 1; });
}

// Returns the total size of all textures, as if all were unpacked. In fact a texture is unpacked only when it is first
// drawn.
std::int64_t TextureBytes() {
    return SumOver<Texture>([](const Texture& texture) {
        // The cast comes first so that the product is computed in 64 bits. A 1024 x 1024 texture
        // counts as 4,194,304 bytes, or as 1,048,576 if it is coverage.
        return std::int64_t(texture.Width()) * texture.Height() * (texture.IsCoverage() ? 1 : 4);
    });
}

std::int64_t MeshBytes() {
    return SumOver<Mesh>([](const Mesh& mesh) -> std::int64_t {
        return std::span(mesh.Data().vertices).size_bytes() + std::span(mesh.Data().indices).size_bytes();
    });
}

std::int64_t SceneObjects() {
    std::int64_t count = 0;
    Scene::WalkAll(Include::Inactive, [&](Object&) { return ++count, true; });
    return count;
}

struct Row {
    CounterCategory category;
    const char* name;
    CounterUnit unit;
    PerformanceCounter::Gauge gauge = nullptr;
};
using Category = CounterCategory;
using enum CounterUnit;

// An Id is used as an index into these rows: Id::DrawCalls is 9 and so means the tenth row. A row
// inserted among them without an Id at the same place would shift the counters after it. The gauge
// rows have no Id and therefore stay at the end.
constexpr Row rows[] = {
    {Category::Scripts, "PlayerLoop", Nanoseconds},
    {Category::Scripts, "FixedBehaviourUpdate", Nanoseconds},
    {Category::Scripts, "BehaviourUpdate", Nanoseconds},
    {Category::Scripts, "LateScriptRunBehaviourPass", Nanoseconds},
    {Category::Scripts, "RoutinesDelayedCalls", Nanoseconds},
    {Category::Physics, "Physics.Simulate", Nanoseconds},
    {Category::Render, "Gfx.ProcessCommands", Nanoseconds},
    {Category::Render, "Gfx.PresentFrame", Nanoseconds},
    {Category::Render, "WaitForTargetFPS", Nanoseconds},
    {Category::Render, "Draw Calls Count", Count},
    {Category::Render, "Triangles Count", Count},
    {Category::Render, "Vertices Count", Count},
    {Category::Render, "Instanced Batches Count", Count},
    {Category::Loading, "Loading", Nanoseconds},
    {Category::Network, "Answers", Nanoseconds},
    {Category::Input, "Pointers", Nanoseconds},
    {Category::Animation, "Animation", Nanoseconds},
    {Category::Particles, "Effects", Nanoseconds},
    {Category::Gui, "Layout", Nanoseconds},
    {Category::Render, "Shader.FirstDraw", Nanoseconds},
    {Category::Render, "Texture.Upload", Nanoseconds},
    {Category::Render, "Mesh.Upload", Nanoseconds},
    {Category::Gui, "Glyph.Draw", Nanoseconds},
    {Category::Render, "Used Textures Bytes", Bytes},

    {Category::Memory, "System Used Memory", Bytes, &ResidentBytes},
    {Category::Memory, "Total Used Memory", Bytes, &UsedHeap},
    {Category::Memory, "Total Reserved Memory", Bytes, &ReservedHeap},
    {Category::Memory, "Texture Count", Count, &CountOf<Texture>},
    {Category::Memory, "Texture Memory", Bytes, &TextureBytes},
    {Category::Memory, "Mesh Count", Count, &CountOf<Mesh>},
    {Category::Memory, "Mesh Memory", Bytes, &MeshBytes},
    {Category::Memory, "Material Count", Count, &CountOf<Material>},
    {Category::Memory, "Anim Clip Count", Count, &CountOf<Clip>},
    {Category::Memory, "Asset Count", Count, &CountOf<Asset>},
    {Category::Memory, "Scene Object Count", Count, &SceneObjects},
};

}

EngineCounters::EngineCounters() {
    for (const Row& row : rows)
        m_counters.emplace_back(new PerformanceCounter(row.category, row.name, row.unit, row.gauge));
}

Ref<PerformanceCounter> EngineCounters::Find(CounterCategory category, std::string_view name) {
    for (const std::unique_ptr<PerformanceCounter>& counter : Shared<EngineCounters>().m_counters)
        if (counter->Category() == category && counter->Name() == name) return counter.get();
    return {};
}

// Keeps the order of the rows, so PlayerLoop comes first. SlowFrames relies on this for the time
// of the whole frame.
std::vector<Ref<PerformanceCounter>> EngineCounters::Times() {
    std::vector<Ref<PerformanceCounter>> times;
    for (const std::unique_ptr<PerformanceCounter>& counter : Shared<EngineCounters>().m_counters)
        if (counter->Unit() == CounterUnit::Nanoseconds) times.push_back(counter.get());
    return times;
}

void EngineCounters::CountDraw(std::int64_t vertices, std::int64_t instances) {
    if (!SharedIfMade<EngineCounters>()) return;
    // The division comes before the multiplication, so leftover vertices are dropped per instance:
    // 5 vertices in 2 instances give 2 triangles, not 3. The comparison adds 1 for an instanced
    // draw and 0 for a single one.
    const std::pair<Id, std::int64_t> amounts[] = {{Id::DrawCalls, 1},
                                                   {Id::Triangles, vertices / 3 * instances},
                                                   {Id::Vertices, vertices * instances},
                                                   {Id::InstancedDrawCalls, instances > 1}};
    for (const auto& [id, amount] : amounts)
        if (PerformanceCounter* counter = IfRecorded(id)) counter->Add(amount);
}

}
