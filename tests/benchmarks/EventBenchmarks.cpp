/*
 * Measures what it costs to raise an event and to reach a system. The events are a FastAction with
 * ten listeners and a named event with five; the system is reached through a SystemRef and by its
 * class. Counter serves as both listener and system.
 */
#include "common/events/EventDispatch.h"
#include "core/events/FastAction.h"
#include "core/systems/ProcessManager.h"
#include <benchmark/benchmark.h>

namespace {

struct Counter : PlainSystem {
    void Add(int amount) { total += amount; }
    std::int64_t total = 0;
};

void RaiseAFastActionWithTenListeners(benchmark::State& state) {
    // Declared before the event and so destroyed after it, as the event is bound to their
    // addresses.
    std::array<Counter, 10> counters;
    FastAction<int> event;
    for (Counter& counter : counters) event += Bind<&Counter::Add>(&counter);
    for (auto _ : state) event.Invoke(1);
}
BENCHMARK(RaiseAFastActionWithTenListeners);

void RaiseANamedEventWithFiveListeners(benchmark::State& state) {
    const World world;
    std::array<Counter, 5> counters;
    for (Counter& counter : counters) EventDispatch::RegisterInterest("OnRingsAwarded", &counter, &Counter::Add);
    for (auto _ : state) EventDispatch::GenerateEvent("OnRingsAwarded", 1);
}
BENCHMARK(RaiseANamedEventWithFiveListeners);

void AskABoundSystemRef(benchmark::State& state) {
    const World world;
    ProcessManager::RegisterSystem<Counter>();
    // Made once, before the loop, whereas GetASystemByItsClass asks the ProcessManager in every
    // pass.
    const SystemRef<Counter> handle;
    for (auto _ : state) benchmark::DoNotOptimize(handle->total);
}
BENCHMARK(AskABoundSystemRef);

void GetASystemByItsClass(benchmark::State& state) {
    const World world;
    ProcessManager::RegisterSystem<Counter>();
    for (auto _ : state) benchmark::DoNotOptimize(ProcessManager::GetSystem<Counter>()->total);
}
BENCHMARK(GetASystemByItsClass);

}
