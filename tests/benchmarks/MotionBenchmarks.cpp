/*
 * Measures the parts of a frame that move things: queries and steps of the physics, skeletons
 * played from clips, and particle effects. The physics benchmarks share LayBoxes, which lays out a
 * track of colliders. The other two fill a World and time its whole frame, always with the same
 * frame time.
 */
#include "engine/animation/ClipPlayer.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "support/FlowText.h"
#include <benchmark/benchmark.h>

using namespace engine;

namespace {

constexpr float frameTime = 1 / 60.0f;

// Makes boxes in three lanes, from near to far, in the order in which a track is generated.
std::vector<Ref<Object>> LayBoxes(int count) {
    std::vector<Ref<Object>> boxes;
    for (int i = 0; i < count; ++i) {
        Object& box = Object::Make("Box");
        // Box 5 is in lane 5 % 3 = 2, so it stands at x = 2 and z = 10.
        box.SetPosition({(i % 3 - 1) * 2, 0.5f, i * 2});
        box.Add<BoxCollider>();
        boxes.push_back(box);
    }
    // Hands the new positions to the physics, so that the queries find the boxes where they were
    // put.
    Physics::PushTransforms();
    return boxes;
}

// Should take no longer than 0.2 ms.
void TwentyCastsAndSixtyLinesAmong2000Colliders(benchmark::State& state) {
    const World world;
    LayBoxes(2000);
    std::array<Hit, 10> hits;
    for (auto _ : state) {
        for (int i = 0; i < 20; ++i) {
            // Spreads the twenty places along the track: the last is at 19 * 199 = 3781, and the
            // boxes reach to 3998.
            const Vector3 feet(0, 0.2f, i * 199);
            benchmark::DoNotOptimize(Physics::Cast({feet, feet + Direction::up, 0.4f}, Direction::forward, 2, hits));
            for (const float lane : {-2, 0, 2})
                benchmark::DoNotOptimize(Physics::TestLine(feet, feet + Vector3(lane, 1, 20)));
        }
    }
}
BENCHMARK(TwentyCastsAndSixtyLinesAmong2000Colliders)->Unit(benchmark::kMicrosecond);

void StepWithoutBodiesAmong400CollidersOfWhichTenMove(benchmark::State& state) {
    const World world;
    const std::vector<Ref<Object>> boxes = LayBoxes(400);
    float sway = 0.1f;
    for (auto _ : state) {
        // The sign changes with each pass, so the boxes swing by 0.1 and do not drift away from
        // their lanes.
        sway = -sway;
        // Steps of 40 among 400 boxes pick the ten that move.
        for (int i = 0; i < 400; i += 40) boxes[i]->SetPosition(boxes[i]->Position() + Vector3(sway, 0, 0));
        Physics::Step(frameTime);
    }
}
BENCHMARK(StepWithoutBodiesAmong400CollidersOfWhichTenMove)->Unit(benchmark::kMicrosecond);

// Should take no longer than 0.5 ms.
void FortySkeletonsOfThirtyBones(benchmark::State& state) {
    World world;
    Object& figure = Object::MakeTemplate("Figure");
    std::string tracks = "Bone0: { position.y: { 0: 0, 0.3: 0.1 } }";
    Ref<Object> parent;
    for (int i = 0; i < 30; ++i) {
        // Every sixth bone hangs from the figure and the others from the bone before them, which
        // gives five chains of six. Bone 7 is a child of bone 6, and bone 12 starts a new chain.
        parent = Object::Make(fmt::format("Bone{}", i), i % 6 == 0 ? Ref(figure) : parent);
        tracks += fmt::format(", Bone{}: {{ rotation: {{ 0: [0, 5, 10], 0.2: [40, 0, 0], 0.4: [-30, 9, 5] }} }}", i);
    }
    AddAuthored<ClipPlayer>(figure, "{ automatic: true, clips: { run: { length: 0.6, wrap: Loop, tracks: {" + tracks +
                                        "} } } }");
    // Copied only after the bones and the player are in place, so that each copy has them: 40 * 30
    // = 1200 bones in all.
    for (int i = 0; i < 40; ++i) figure.Copy();
    for (auto _ : state) world.Frame(frameTime);
}
BENCHMARK(FortySkeletonsOfThirtyBones)->Unit(benchmark::kMicrosecond);

void TwentyEffectsThatAreNotDrawn(benchmark::State& state) {
    World world;
    // No camera is made here, so the time goes into moving the particles.
    for (int i = 0; i < 20; ++i)
        AddAuthored<ParticleEffect>(Object::Make("Dust"), "{ automatic: true, loop: true, rate: 40, world: true, "
                                                          "life: [0.3, 0.6], source: { form: Ball, spread: 40 } }");
    for (auto _ : state) world.Frame(frameTime);
}
BENCHMARK(TwentyEffectsThatAreNotDrawn)->Unit(benchmark::kMicrosecond);

}
