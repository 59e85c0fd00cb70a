#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "common/messages/schema/RunEffectMessages.h"
#include "common/messages/schema/StoreEffectMessages.h"
#include "engine/assets/Package.h"
#include "engine/device/Application.h"
#include "engine/device/Window.h"
#include "engine/graphics/renderers/Painter.h"
#include "engine/io/Folders.h"
#include "play/Autopilot.h"
#include "play/SavedPlayer.h"
#include "play/SpringToBoss.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/EventData.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "shell/stacks/DialogStack.h"
#include "support/LiveEvents.h"
#include "support/TemporaryFolder.h"
#include <benchmark/benchmark.h>
#include <chrono>

namespace {

using Duration = std::chrono::duration<double>;
constexpr int framesPerMinute = 3600;

// Runs the whole game with the autopilot. The runner can't die, the save is that of a player after a month, and there
// are live events.
class Run {
public:
    explicit Run(void (*inTheMenu)() = nullptr) : m_game(OptionsFor(m_data)) {
        m_game.Start().value();
        if (inTheMenu) {
            while (!EventManager::Instance() || !EventManager::Instance()->Initialised()) m_game.Frame();
            inTheMenu();
        }
        for (; !AppModes::InGame(); m_game.Frame())
            if (DialogStack::IsDialogShown()) DialogStack::HideDialog(); // closes dialogs of live events
            else m_hand.Tap("PlayButton");
        Zolt::Tracker()->SetInvulnerable(true);
    }

    // Runs one frame and returns how long it took. The time of the autopilot doesn't count.
    Duration Frame() {
        m_pilot.Steer();
        const auto start = std::chrono::steady_clock::now();
        m_game.Frame();
        return std::chrono::steady_clock::now() - start;
    }
    void Skip(std::int64_t frames) {
        while (frames-- > 0) Frame();
    }
    // Plays until the runner lands on the track of a boss.
    void MeetBoss() {
        while (!Zolt::Tracker()->PastStartLine()) Frame();
        SpringToBoss();
        while (Zolt::Tracker()->IsSpringJumping()) Frame();
    }

private:
    static Options OptionsFor(const TemporaryFolder& data) {
        Folders::SetData(data.Path());
        std::vector<std::string> arguments = SavedPlayer(30);
        arguments.insert(arguments.end(), {"--headless", "--seed", "1", "--size", "720x1280"});
        for (const char* setting : {"smooth-edges=false", "skip-calendar=true", "now=2027-02-04T09:00Z"})
            arguments.insert(arguments.end(), {"--set", setting});
        return Options::Parse(arguments).value();
    }

    TemporaryFolder m_data;
    Application m_game;
    RecordingHand m_hand;
    Autopilot m_pilot{m_hand};
};

// Measures the average frame of one minute, which includes springs and the generation of new track.
void PlayAFrameWithoutDisplay(benchmark::State& state) {
    Run run;
    run.Skip((state.range(0) - 1) * framesPerMinute);
    Duration slowest{};
    for (auto _ : state) {
        const Duration taken = run.Frame();
        state.SetIterationTime(taken.count());
        slowest = std::max(slowest, taken);
    }
    state.counters["slowest frame, ms"] = slowest.count() * 1000;
}
BENCHMARK(PlayAFrameWithoutDisplay)
    ->ArgName("minute")
    ->Arg(1)
    ->Arg(10)
    ->Iterations(framesPerMinute)
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond);

struct Saves : Tracked {
    Saves() { EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &Saves::Count); }
    void Count() { ++count; }
    int count = 0;
};

// Measures the first minute with five more live events. One of them puts tokens on the track, and the game saves
// whenever the runner collects a token.
void PlayAFrameWithFiveEvents(benchmark::State& state) {
    Run run([] {
        auto& data = Asset::Make<ZoltVrisk::Server::EventData>();
        data.effectTrackCollection = {{{Package::Load<Object>("track_token")}}};
        StartEvent({.id = "hunt", .effects = {GameServerAPI::EventEffectTrackCollection{1000, 150, 250}}}, data);
        for (const char* id : {"a", "b", "c", "d"})
            StartEvent({.id = id,
                        .effects = {GameServerAPI::EventEffectStoreItemModifier{id},
                                    GameServerAPI::EventEffectStoreCards{id, "Ottel"}}});
    });
    const Saves saves;
    std::vector<double> saving;
    for (auto _ : state) {
        const int before = saves.count;
        const Duration taken = run.Frame();
        state.SetIterationTime(taken.count());
        if (saves.count > before) saving.push_back(taken.count());
    }
    std::ranges::sort(saving);
    state.counters["frames that save"] = saving.size();
    state.counters["their median, ms"] = saving[saving.size() / 2] * 1000;
    state.counters["the slowest, ms"] = saving.back() * 1000;
}
BENCHMARK(PlayAFrameWithFiveEvents)->Iterations(framesPerMinute)->UseManualTime()->Unit(benchmark::kMicrosecond);

// A battle takes about this long, from the landing on the boss's track to the last hit.
constexpr int framesOfABattle = 3000;
void PlayAFrameOfABossBattle(benchmark::State& state) {
    Run run;
    run.MeetBoss();
    for (auto _ : state) state.SetIterationTime(run.Frame().count());
    if (!BossBattleSystem::CanAttackBoss()) state.SkipWithError("the battle has not gone as far as planned");
}
BENCHMARK(PlayAFrameOfABossBattle)->Iterations(framesOfABattle)->UseManualTime()->Unit(benchmark::kMicrosecond);

// Measures how long a frame takes if it is also drawn. Draws every tenth frame of a run's first minute, or of a boss
// battle, without anti-aliasing. The time includes reading the picture, because without a display, the frame is drawn
// only then.
void PlayADrawnFrame(benchmark::State& state) {
    Run run;
    if (state.range(0)) run.MeetBoss();
    const auto drawnFrame = [&] {
        run.Skip(9);
        Window::RequestPicture();
        return run.Frame();
    };
    drawnFrame(); // creates the graphics context before the measurement
    int calls = 0, mostCalls = 0;
    for (auto _ : state) {
        state.SetIterationTime(drawnFrame().count());
        calls += Shared<Painter>().DrawCalls();
        mostCalls = std::max(mostCalls, Shared<Painter>().DrawCalls());
    }
    state.counters["draw calls"] = {double(calls), benchmark::Counter::kAvgIterations};
    state.counters["most draw calls"] = mostCalls;
}
BENCHMARK(PlayADrawnFrame)
    ->ArgName("boss")
    ->Arg(false)
    ->Arg(true)
    ->Iterations(framesPerMinute / 10)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

}
