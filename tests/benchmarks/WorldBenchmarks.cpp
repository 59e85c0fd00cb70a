/*
 * Times a frame of the track scene, once drawn and once not drawn. Both benchmarks construct a
 * Hover, which loads a zone, flies into it and stops, and then they may remove part of the scene
 * before the loop begins. Removal has to wait for that constructor, since it looks up objects that
 * the running scene has created.
 */
#include "common/messages/TrackZone.h"
#include "engine/device/Application.h"
#include "engine/device/Window.h"
#include "engine/graphics/renderers/Painter.h"
#include "run/environment/BuildScenery.h"
#include "run/environment/DayNightSkydomeMaterialSwitch.h"
#include "run/environment/WaterConfiguration.h"
#include "run/track/flight/TrackFlight.h"
#include "support/AllocationCounter.h"
#include "support/TemporaryFolder.h"
#include <benchmark/benchmark.h>

// These benchmarks run with and without sky, scenery and water. The difference is the cost of these.
namespace {

// Runs the scene "track" and stops the flight a little way into the zone.
class Hover {
public:
    explicit Hover(std::int64_t zone) : m_game(OptionsFor(zone)) {
        m_game.Start().value();
        while (!TrackGenerator::Instance() || !TrackGenerator::Instance()->IsTrackGenerated()) m_game.Frame();
        // Flies for 240 frames and then stops, so that the measured frames all look at the same
        // place. The fixed seed and this fixed number of frames help to make the runs comparable.
        for (int frame = 0; frame < 240; ++frame) m_game.Frame();
        Scene::FindFirst<TrackFlight>()->SetSpeed(0);
    }
    void Frame() { m_game.Frame(); }

    static void RemoveSkySceneryAndWater() {
        // Destroys at once rather than later, so even the first frame after this call is without
        // these objects.
        DayNightSkydomeMaterialSwitch::Instance()->GetObject().DestroyNow();
        BuildScenery::Instance()->GetObject().DestroyNow();
        Scene::FindFirst<WaterConfiguration>()->GetObject().DestroyNow();
    }

private:
    Options OptionsFor(std::int64_t zone) const {
        const std::vector<std::string> arguments{"--headless",
                                                 "--seed",
                                                 "3",
                                                 "--data",
                                                 m_data.Path(),
                                                 "--size",
                                                 "720x1280",
                                                 "--scene",
                                                 "track",
                                                 "--set",
                                                 fmt::format("zone={}", zone),
                                                 "--set",
                                                 "smooth-edges=false"};
        return Options::Parse(arguments).value();
    }

    // Must stay before m_game: OptionsFor reads the folder's path while m_game is being
    // initialised, when only the members declared earlier exist.
    TemporaryFolder m_data;
    Application m_game;
};

void DrawAFrameWithSurroundings(benchmark::State& state) {
    Hover hover(state.range(0));
    if (!state.range(1)) Hover::RemoveSkySceneryAndWater();
    // Asks for the picture before the frame and takes it afterwards, so the time covers the
    // drawing and the reading of the picture as well as the update.
    const auto draw = [&] {
        Window::RequestPicture();
        hover.Frame();
        benchmark::DoNotOptimize(Window::TakePicture());
    };
    draw(); // compiles the shaders before the measurement
    for (auto _ : state) draw();
    // Describes only the last frame drawn, which stands for the others because the flight has
    // stopped.
    state.counters["draw calls"] = Shared<Painter>().DrawCalls();
}
// Runs each zone twice, first without the surroundings (0) and then with them (1). Real time is
// used so that waiting for the drawing counts too, which the processor time of this thread would
// leave out.
BENCHMARK(DrawAFrameWithSurroundings)
    ->ArgNames({"zone", "with"})
    ->ArgsProduct({benchmark::CreateDenseRange(0, int(TrackZone::Deprecated1) - 1, 1), {0, 1}})
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

void UndrawnFrameWithSurroundings(benchmark::State& state) {
    Hover hover(0);
    // Goes further than the drawn benchmark: sounds, music, effects and light are removed too, so
    // the difference between the two runs includes their cost. The names must match objects in the
    // scene, as the results are used without a check.
    if (!state.range(0)) {
        Hover::RemoveSkySceneryAndWater();
        for (const std::string_view name : {"Sounds", "Music", "Effects", "Light"})
            Scene::FindByName(name)->DestroyNow();
    }
    // Made after the setup, to leave out what loading and flying allocate.
    const AllocationCounter allocations;
    for (auto _ : state) hover.Frame();
    state.counters["allocations"] = double(allocations.Count());
}
BENCHMARK(UndrawnFrameWithSurroundings)->ArgName("with")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}
