#include "common/events/EventDispatch.h"
#include "common/messages/TrackZone.h"
#include "engine/device/Application.h"
#include "run/track/generation/TrackGenerator.h"
#include "support/TemporaryFolder.h"
#include <benchmark/benchmark.h>
#include <chrono>

namespace {

constexpr int lastZone = int(TrackZone::Deprecated1) - 1;

// Runs the scene "track" in one zone. After the constructor, the first track is complete.
class Flight {
public:
    explicit Flight(const benchmark::State& state) : m_game(OptionsFor(state.range(0))) {
        m_game.Start().value();
        while (!TrackGenerator::Instance() || !TrackGenerator::Instance()->IsTrackGenerated()) m_game.Frame();
    }
    void Frame() { m_game.Frame(); }
    // Runs until the track is complete. Returns the duration of the longest frame in milliseconds.
    double FinishBuild() {
        std::chrono::duration<double, std::milli> longest{};
        while (IsBuilding()) {
            const auto start = std::chrono::steady_clock::now();
            Frame();
            longest = std::max<decltype(longest)>(longest, std::chrono::steady_clock::now() - start);
        }
        return longest.count();
    }
    static bool IsBuilding() { return TrackGenerator::GenerationState() != TrackGenerator::TrackGenerationState::None; }

private:
    Options OptionsFor(std::int64_t zone) const {
        const std::vector<std::string> arguments{"--headless", "--seed",      "1",
                                                 "--data",     m_data.Path(), "--scene",
                                                 "track",      "--set",       fmt::format("zone={}", zone)};
        return Options::Parse(arguments).value();
    }

    TemporaryFolder m_data;
    Application m_game;
};

// Measures the generation of a whole track, with the removal of the last one.
void LayAWholeTrack(benchmark::State& state) {
    Flight flight(state);
    double longestFrames = 0;
    for (auto _ : state) {
        EventDispatch::GenerateEvent("ResetTrackState");
        longestFrames += flight.FinishBuild();
    }
    state.counters["longest frame, ms"] = {longestFrames, benchmark::Counter::kAvgIterations};
}
BENCHMARK(LayAWholeTrack)->DenseRange(0, lastZone)->Unit(benchmark::kMillisecond);

void FlyAlongTheTrackForAFrame(benchmark::State& state) {
    Flight flight(state);
    for (auto _ : state) {
        flight.Frame();
        if (!Flight::IsBuilding()) continue;
        state.PauseTiming();
        flight.FinishBuild();
        state.ResumeTiming();
    }
}
BENCHMARK(FlyAlongTheTrackForAFrame)->DenseRange(0, lastZone)->Unit(benchmark::kMicrosecond);

// Measures a change into another zone: its bundle is loaded, and its long track with set pieces generated.
void ChangeZone(benchmark::State& state) {
    Flight flight(state);
    double longestFrames = 0;
    for (auto _ : state) {
        state.PauseTiming();
        TrackGenerator::Instance()->RequestNewTrackMidGame({10, SpringTV::Type::ZoneChange, state.range(0) == 0});
        flight.FinishBuild();
        state.ResumeTiming();
        TrackGenerator::Instance()->RequestNewTrackMidGame({10, SpringTV::Type::SetPiece, int(state.range(0))});
        longestFrames += flight.FinishBuild();
    }
    state.counters["longest frame, ms"] = {longestFrames, benchmark::Counter::kAvgIterations};
}
BENCHMARK(ChangeZone)->DenseRange(0, lastZone)->Unit(benchmark::kMillisecond);

}
