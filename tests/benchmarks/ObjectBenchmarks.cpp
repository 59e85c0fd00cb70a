/*
 * Times frames of a world with 100,000 moving objects, and the same arithmetic over a flat array
 * as a yardstick. Two smaller benchmarks time a frame in which 10,000 routines wait, and one round
 * trip of an object through a pool. Each benchmark that uses engine objects makes its World first,
 * because the later calls don't name the world they work in.
 */
#include "engine/Engine.h"
#include "engine/scene/SpawnPool.h"
#include <benchmark/benchmark.h>

using namespace engine;

namespace {

constexpr int crowd = 100'000;
constexpr float frameTime = 0.01f;

// Returns the index of the parent, or -1 for a root. There are ten roots. Each has a hundred groups of a hundred
// objects.
int ParentOf(int index) {
    // For example, 12,345 has the parent 12,300, which has the parent 10,000, which is a root. A
    // parent's index is lower than its child's, so both benchmarks below can create parents first.
    return index % 10'000 == 0 ? -1 : index % 100 == 0 ? index / 10'000 * 10'000 : index / 100 * 100;
}

class Drifter : public Component {
    void OnUpdate() override {
        Object& object = GetObject();
        object.SetLocalPosition(object.LocalPosition() + Vector3(0, 0, Clock::FrameTime()));
        // Reads the world position after the move, which depends on the parents too. The flat
        // version gets the same value by walking up the parents.
        m_seen = object.Position();
    }
    Vector3 m_seen;
    DESCRIBE(Drifter, Component)
};
REGISTER_TYPE(Drifter);

void MovingObjects(benchmark::State& state) {
    World world;
    std::vector<Ref<Object>> objects;
    for (int i = 0; i < crowd; ++i)
        objects.push_back(
            Object::Make("", ParentOf(i) < 0 ? nullptr : objects[ParentOf(i)]).Add<Drifter>().GetObject());
    // Keeps the work of the first frame out of the measurement.
    world.Frame(frameTime);
    for (auto _ : state) world.Frame(frameTime);
}
BENCHMARK(MovingObjects)->Unit(benchmark::kMillisecond);

void MovingObjectsAsFlatArray(benchmark::State& state) {
    struct Place {
        int parent;
        Vector3 position, scale{1}, seen;
        Quaternion rotation;
    };
    std::vector<Place> places;
    for (int i = 0; i < crowd; ++i) places.push_back({ParentOf(i)});
    for (auto _ : state) {
        for (Place& place : places) {
            Vector3 point = place.position += Vector3(0, 0, frameTime);
            // Takes at most two steps, as for 12,345: through 12,300, then 10,000. Both come
            // earlier in the array, so they have already moved in this pass.
            for (int i = place.parent; i >= 0; i = places[i].parent)
                point = places[i].position + places[i].rotation * (places[i].scale * point);
            place.seen = point;
        }
        benchmark::DoNotOptimize(places.data());
    }
}
BENCHMARK(MovingObjectsAsFlatArray)->Unit(benchmark::kMillisecond);

void WaitingRoutines(benchmark::State& state) {
    World world;
    const Tracked host;
    // A billion seconds is over 30 years, so no callback comes due while frames of 0.01 s are
    // measured.
    for (int i = 0; i < 10'000; ++i) StartRoutine(host, CallAfter(Seconds(1e9), [] {}));
    for (auto _ : state) world.Frame(frameTime);
}
BENCHMARK(WaitingRoutines)->Unit(benchmark::kMicrosecond);

void SpawnAndReturn(benchmark::State& state) {
    World world;
    Object& source = Object::MakeTemplate("Enemy");
    for (int i = 0; i < 4; ++i) {
        Object& limb = Object::Make("Limb", source);
        limb.Add<Drifter>();
        limb.Add<Drifter>();
    }
    SpawnPool& pool = SpawnPool::FindOrMake("Enemies");
    for (auto _ : state) pool.Return(pool.Spawn(source, {1, 2, 3}, {}));
}
BENCHMARK(SpawnAndReturn);

}
