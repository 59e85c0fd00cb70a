#include "common/AppModes.h"
#include "engine/device/Application.h"
#include "play/Autopilot.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "shell/stacks/DialogStack.h"
#include "support/GameTest.h"
#include <benchmark/benchmark.h>

namespace {

// The measured times of each part of a run, in seconds.
struct Pace {
    std::vector<double> fromRunToSteering, fromDeathToSteering, betweenTwoSprings, fromSpringToGround;
};

// Plays the first two runs after the tutorial. Taps each button as soon as it can be touched.
class Session {
public:
    Session(Pace& pace, int seed, std::int64_t framesPerSecond)
        : m_pace(pace), m_game(OptionsFor(m_data, seed, framesPerSecond)) {
        m_game.Start().value();
    }

    void Play() {
        while (!AppModes::InMenu() || !m_hand.Tap("PlayButton")) Frame();
        m_pace.fromRunToSteering.push_back(SecondsUntil(&CanSteer));

        // Don't steer: the runner soon hits something, before he has freed an animal.
        SecondsUntil([] { return Zolt::Tracker()->IsDead(); });
        m_pace.fromDeathToSteering.push_back(SecondsUntil([this] {
            for (const char* button : {"DeclineButton", "SkipButton", "NextButton", "AgainButton"})
                if (!m_hand.IsBusy()) m_hand.Tap(button);
            return !Zolt::Tracker()->IsDead() && CanSteer();
        }));
        FlyThreeMinutes();
    }

private:
    static Options OptionsFor(const TemporaryFolder& data, int seed, std::int64_t framesPerSecond) {
        std::vector<std::string> arguments{"--headless",
                                           "--data",
                                           data.Path(),
                                           "--seed",
                                           std::to_string(seed),
                                           "--frame-time",
                                           std::to_string(1.0 / double(framesPerSecond))};
        for (const std::string_view setting : usualSettings)
            arguments.insert(arguments.end(), {"--set", std::string(setting)});
        return Options::Parse(arguments).value();
    }

    static bool CanSteer() { return AppModes::InGame() && Zolt::Tracker()->PastStartLine(); }

    void Frame() {
        if (DialogStack::IsDialogShown()) DialogStack::HideDialog(); // closes dialogs about rewards
        m_game.Frame();
    }
    double SecondsUntil(const auto& holds) {
        const double start = Clock::UnscaledTime();
        while (!holds()) Frame();
        return Clock::UnscaledTime() - start;
    }

    // Lets the autopilot run from the first spring until the first landing after three minutes. The runner can't die.
    void FlyThreeMinutes() {
        Zolt::Tracker()->SetInvulnerable(true);
        Autopilot pilot(m_hand);
        const auto secondsUntil = [&](bool isSpringing) {
            return SecondsUntil([&] {
                pilot.Steer();
                return Zolt::Tracker()->IsSpringJumping() == isSpringing;
            });
        };
        secondsUntil(true);
        for (const double end = Clock::UnscaledTime() + 180;;) {
            m_pace.fromSpringToGround.push_back(secondsUntil(false));
            if (Clock::UnscaledTime() > end) return;
            m_pace.betweenTwoSprings.push_back(secondsUntil(true));
        }
    }

    Pace& m_pace;
    TemporaryFolder m_data;
    Application m_game;
    RecordingHand m_hand;
};

// Reports the median time of eight sessions. This is time in the game, so the result is the same on any machine.
void PaceOfPlay(benchmark::State& state, std::vector<double> Pace::* part) {
    Pace pace;
    for (int seed = 1; seed <= 8; ++seed) Session(pace, seed, state.range(0)).Play();
    std::vector<double>& times = pace.*part;
    const auto median = times.begin() + std::ssize(times) / 2;
    std::ranges::nth_element(times, median);
    for (auto _ : state) state.SetIterationTime(*median);
}
void At60And15FramesPerSecond(benchmark::internal::Benchmark* benchmark) {
    benchmark->Arg(60)->Arg(15)->Iterations(1)->UseManualTime()->Unit(benchmark::kSecond);
}
BENCHMARK_CAPTURE(PaceOfPlay, between_two_springs, &Pace::betweenTwoSprings)->Apply(At60And15FramesPerSecond);
BENCHMARK_CAPTURE(PaceOfPlay, from_spring_to_ground, &Pace::fromSpringToGround)->Apply(At60And15FramesPerSecond);
BENCHMARK_CAPTURE(PaceOfPlay, from_run_to_steering, &Pace::fromRunToSteering)->Apply(At60And15FramesPerSecond);
BENCHMARK_CAPTURE(PaceOfPlay, from_death_to_steering, &Pace::fromDeathToSteering)->Apply(At60And15FramesPerSecond);

}
