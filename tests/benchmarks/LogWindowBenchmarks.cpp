/*
 * Measures how the log window copes with one new line per frame when it already holds a great
 * many.
 */
#include "core/logging/console/QVLogConsole.h"
#include "engine/assets/Package.h"
#include "engine/device/Window.h"
#include <benchmark/benchmark.h>

namespace {

// Measures frames in which a full page gets one more line, without the work of the graphics card.
void FrameOfALogWindowWithAHundredThousandLines(benchmark::State& state) {
    World world;
    Window::SetSize(1080, 1920);
    // Takes the sink away so that writing lines to it does not count, and puts the former one back
    // when the function ends.
    const Finally restoreSink([former = Logger::SetSink({})] { Logger::SetSink(former); });
    Package::Open().value();
    auto& console = Package::Load<Object>("log_window")->Copy().Get<QVLogConsole>();
    console.ConsoleShow();
    const auto log = [] {
        LogInfo("A line of the usual length, which tells that {} things have happened", Clock::Frame());
    };
    for (int i = 0; i < 100'000; ++i) log();
    // Takes in the first 100,000 lines before the measurement starts.
    world.Frame(1 / 60.0f);
    for (auto _ : state) {
        log();
        world.Frame(1 / 60.0f);
    }
    state.counters["lines"] = console.Lines().Displayed().size();
}
// The fixed number of passes limits the growth to 2000 further lines.
BENCHMARK(FrameOfALogWindowWithAHundredThousandLines)->Iterations(2000);

}
