/*
 * Measures two parts of the library under a steady load: a state machine that is shared by many
 * users, and a message exchange with ten subscribers. Machine, users and subscribers are set up
 * before the loops, so only updating and publishing are timed.
 */
#include "spare/core/events/MessageExchange.h"
#include "spare/core/statemachines/library/Timeouts.h"
#include "spare/core/statemachines/library/VariableChecks.h"
#include <benchmark/benchmark.h>

namespace {

using namespace Quovell;

// Updates 1000 objects that share a state machine. Each object checks a flag and a timer, and changes its state every
// second or two.
void StepAThousandUsersOfAStateMachine(benchmark::State& state) {
    const World world;
    const auto fsm = FiniteStateMachine::Create("Guard");
    FSMState &walk = fsm->Add<FSMState>("Walk"), &rest = fsm->Add<FSMState>("Rest");
    // One timeout serves both directions. With 1/60 s per update, a wait of one to two seconds
    // takes some 60 to 120 passes.
    auto& bored = fsm->Add<FSMTransitionTimeoutRandom>("Bored", {1, 2});
    walk.AddTransition(fsm->Add<FSMTransitionCheckBool>({.Name = "tired"}), rest);
    walk.AddTransition(bored, rest);
    rest.AddTransition(bored, walk);
    std::vector<FSMUser> users(1000);
    for (FSMUser& user : users) fsm->InitialiseUser(user, nullptr, &walk);
    // A pass updates all 1000 users, so the time of one update is a thousandth of the result.
    for (auto _ : state)
        for (FSMUser& user : users) fsm->Update(user, {1 / 60.0f});
}
BENCHMARK(StepAThousandUsersOfAStateMachine)->Unit(benchmark::kMicrosecond);

struct Tally : Tracked {
    void Add(int& amount) { total += amount; }
    std::int64_t total = 0;
};

void PublishToTenSubscribersOfAnExchange(benchmark::State& state) {
    const World world;
    MessageExchange<int> exchange;
    std::array<Tally, 10> tallies;
    for (Tally& tally : tallies) exchange.SubscribeToMessage(7, Bind<&Tally::Add>(&tally));
    // A variable and not a literal, because Add takes the message by a reference through which it
    // could be changed.
    int amount = 1;
    for (auto _ : state) exchange.PublishMessage(7, amount);
}
BENCHMARK(PublishToTenSubscribersOfAnExchange);

}
