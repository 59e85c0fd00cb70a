#include "engine/device/Application.h"
#include "menus/characters/lists/CardCarouselRolvo.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/Characters.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "shell/stacks/MenuStack.h"
#include "support/CharacterTuning.h"
#include "support/TemporaryFolder.h"
#include <benchmark/benchmark.h>
#include <chrono>

namespace {

using enum MenuEnums;
using Duration = std::chrono::duration<double>;

// Runs the whole game without a display, up to the main menu.
class Menus {
public:
    Menus()
        : m_game(Options::Parse(std::vector<std::string>{"--headless", "--data", m_data.Path(), "--set",
                                                         "skip-tutorial=true", "--set", "skip-calendar=true", "--set",
                                                         "skip-gifts=true", "--set", "home-events=false"})
                     .value()) {
        m_game.Start().value();
        while (MenuStack::GetCurrentPageEnum() != menu_main) m_game.Frame();
        Open(menu_main);
    }

    // Opens a page, waits until nothing moves any more, and returns the duration of the slowest frame.
    Duration Open(MenuEnums page) {
        Duration slowest{};
        for (int frame = 0; frame < 180; ++frame) {
            const auto start = std::chrono::steady_clock::now();
            if (frame == 0 && MenuStack::GetCurrentPageEnum() != page) MenuStack::MoveToPage(page);
            Frame();
            slowest = std::max<Duration>(slowest, std::chrono::steady_clock::now() - start);
        }
        return slowest;
    }
    void Frame() { m_game.Frame(); }

private:
    TemporaryFolder m_data;
    Application m_game;
};

constexpr std::array pages{menu_main,        menu_options,  menu_stats,
                           menu_leaderboard, menu_boosters, menu_character_screen,
                           menu_store_rings, menu_rewards,  menu_builder};

void EveryPage(benchmark::internal::Benchmark* benchmark) {
    benchmark->DenseRange(0, pages.size() - 1)->Unit(benchmark::kMicrosecond);
}

// Measures the slowest frame while a page opens. The main menu also saves when it opens, and waits for the disk.
void OpenAPage(benchmark::State& state) {
    const MenuEnums page = pages.at(state.range(0));
    Menus menus;
    state.SetLabel(std::string(NameOf(page)));
    for (auto _ : state) {
        menus.Open(page == menu_main ? menu_credits : menu_main);
        const Duration taken = menus.Open(page);
        state.SetIterationTime(taken.count());
        state.counters.try_emplace("first time, ms", taken.count() * 1000);
    }
}
BENCHMARK(OpenAPage)->Apply(EveryPage)->Iterations(10)->UseManualTime();

void RestOnAPage(benchmark::State& state) {
    const MenuEnums page = pages.at(state.range(0));
    Menus menus;
    menus.Open(page);
    state.SetLabel(std::string(NameOf(page)));
    for (auto _ : state) menus.Frame();
}
BENCHMARK(RestOnAPage)->Apply(EveryPage)->Iterations(3600);

// Measures the event with the most fields, from the call that reports it to the finished text.
void ReportAnEvent(benchmark::State& state) {
    const Menus menus;
    for (auto _ : state) GameAnalyticsCollector::RunEndEvent();
}
BENCHMARK(ReportAnEvent)->Unit(benchmark::kMicrosecond)->Iterations(20000);

// Replaces the game's characters with `count` characters, of which every other is unlocked. Keeps the game's characters
// if their number is `count`.
void UseRoster(Menus& menus, std::int64_t count) {
    if (count == std::ssize(Characters::Tuning().CharacterIDs())) return;
    TuneCharacters(int(count));
    for (int hero = 1; hero < count; hero += 2) CharacterState::UnlockCharacter(fmt::format("Hero{}", hero), "Test");
    menus.Open(menu_main);
}

void OpenTheCharacterScreen(benchmark::State& state) {
    Menus menus;
    UseRoster(menus, state.range(0));
    for (auto _ : state) {
        menus.Open(menu_main);
        const Duration taken = menus.Open(menu_character_screen);
        state.SetIterationTime(taken.count());
        state.counters.try_emplace("first time, ms", taken.count() * 1000);
    }
}
BENCHMARK(OpenTheCharacterScreen)->Arg(11)->Arg(200)->Iterations(10)->UseManualTime()->Unit(benchmark::kMicrosecond);

// Measures the slowest frame while the wheel turns from the first card to the eleventh, or back.
void TurnTheWheelOfCards(benchmark::State& state) {
    Menus menus;
    UseRoster(menus, state.range(0));
    menus.Open(menu_character_screen);
    CardCarouselRolvo& wheel = *Scene::FindFirst<CardCarouselRolvo>();
    int goal = 0;
    for (auto _ : state) {
        wheel.ScrollToIndex(goal = 10 - goal, /*instant=*/false);
        state.SetIterationTime(menus.Open(menu_character_screen).count());
    }
}
BENCHMARK(TurnTheWheelOfCards)->Arg(11)->Arg(200)->Iterations(10)->UseManualTime()->Unit(benchmark::kMicrosecond);

}
