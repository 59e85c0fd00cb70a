/*
 * Times two costs of a field of 160 rings: updating their sequences, and collecting them into
 * sorted draw batches. Each benchmark first builds a RingField, which starts the game without a
 * display and steps it until the scene has a ring generator. The benchmarks then find the
 * generator or the renderer through the scene, so the field must live as long as the measurement.
 */
#include "engine/device/Application.h"
#include "engine/graphics/Camera.h"
#include "run/rings/RingGenerator.h"
#include "run/rings/RingRender.h"
#include "support/TemporaryFolder.h"
#include <benchmark/benchmark.h>

namespace {

// Runs only the game's ring object, with ten rows of 16 rings before the camera.
class RingField {
public:
    RingField() : m_game(Options::Parse(m_arguments).value()) {
        m_game.Start().value();
        while (!Scene::FindFirst<RingGenerator>()) m_game.Frame();
        m_game.Frame();
        const Ref<RingGenerator> generator = Scene::FindFirst<RingGenerator>();
        for (int row = 0; row < 10; ++row) {
            const Ref<RingSequence> sequence = generator->GetFreeSequence();
            // Places 16 rings two units apart, at z = 20, 22 and so on up to 50. The rows lie side
            // by side, from x = -5 to x = 4.
            for (float z = 20; z < 52; z += 2)
                sequence->AddRing({row - 5, 0, z}, noRotation, {}, Direction::up, generator->GetObject(), 1, z);
            sequence->OnFinishedAddingRings();
        }
    }

private:
    // The order of these members matters: the arguments need the folder's path, and the game is
    // constructed from the arguments. In reverse, the game is destroyed before its folder.
    TemporaryFolder m_data;
    std::vector<std::string> m_arguments{"--headless", "--data", m_data.Path(), "--scene", "ring_object"};
    Application m_game;
};

// Measures the update of the rings. A run needs it in every frame, even in frames that are not drawn.
void RingsKeptUp(benchmark::State& state) {
    const RingField field;
    const auto sequences = Scene::FindFirst<RingGenerator>()->GetSequences();
    for (auto _ : state)
        for (const auto& sequence : sequences) sequence->Update(0);
}
BENCHMARK(RingsKeptUp)->Unit(benchmark::kMicrosecond);

void RingsBatched(benchmark::State& state) {
    const RingField field;
    RingRender& rings = *Scene::FindFirst<RingRender>();
    const Camera& camera = Object::Make("Camera").Add<Camera>();
    DrawList list;
    std::span<const DrawList::Batch> batches;
    for (auto _ : state) {
        list.Begin(camera.GetView(), &camera);
        rings.AddDraws(list);
        batches = list.SortedBatches();
    }
    state.counters["batches"] = double(batches.size());
    // Gives the size of the first batch alone, so it is the number of all drawn rings only if
    // there is a single batch.
    state.counters["rings"] = batches.empty() ? 0 : double(batches.front().size());
}
BENCHMARK(RingsBatched)->Unit(benchmark::kMicrosecond);

}
