/*
 * Runs the registered benchmarks with a temporary data folder, which is set before the first one
 * starts.
 */
#include "engine/base/Setting.h"
#include "support/TemporaryFolder.h"
#include <benchmark/benchmark.h>

int main(int count, char** arguments) {
    const TemporaryFolder dataFolder;
    engine::SettingBase::SetByName("data", dataFolder.Path()).value();
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
}
