/*
 * Times the loading of game data and of localised texts, and the lookup of a text by its id. The
 * two text benchmarks share a table that is filled in memory, so they need no server. NameOfText
 * supplies the names both for the table and for the lookups, which keeps the two in step.
 */
#include "common/localisation/Language.h"
#include "common/localisation/LocalisationMessages.h"
#include "common/localisation/StringTableVrisk.h"
#include "services/tuning/GameData.h"
#include "services/tuning/ZoneSections.h"
#include <benchmark/benchmark.h>

namespace {

constexpr int textCount = 3000;

struct EagerGameData : GameData {
    // Answers yes at any time, as there is no running game here whose state could decide it.
    bool IsSafePointToUpdateProperties() const override { return true; }
};

std::string NameOfText(int number) { return fmt::format("SOME_DIALOG_BODY_{}", number); }

// Returns a table of 3,000 texts that are loaded already.
StringTable& MakeCachedTable() {
    ClientDataAPI::LocalisationDefinitions definitions{
        .stringTable = ClientDataAPI::StringTable{.language = Language::GetLanguage(), .hash = "1"}};
    // Makes the list of languages present but empty, which is not the same as absent.
    definitions.supportedLanguages.emplace();
    auto& strings = definitions.stringTable->strings.emplace();
    for (int i = 0; i < textCount; ++i)
        strings.push_back(ClientDataAPI::LocalisedString{NameOfText(i), "弹簧会帮你存好金环，存下的金环不会再丢。"});
    StringTable& table = Object::Make("Texts").Add<StringTableVrisk>();
    table.UpdateLocalisationDefinition(definitions);
    return table;
}

void DecodeAndApplyThePackagedConfiguration(benchmark::State& state) {
    const World world;
    for (auto _ : state) {
        // Each pass gets a new object, so it doesn't start with the zones that the last pass put
        // into its own.
        EagerGameData data;
        data.UpdateServerGameData();
        if (data.Zones().empty()) return state.SkipWithError("the content is not built");
    }
}
BENCHMARK(DecodeAndApplyThePackagedConfiguration)->Unit(benchmark::kMillisecond);

void Load3000Texts(benchmark::State& state) {
    const World world;
    StringTable& table = MakeCachedTable();
    // Runs the routine to its end within one iteration, so the time is that of the whole load and
    // not of one step.
    for (auto _ : state) table.DelayedStringLoad().RunToEnd();
}
BENCHMARK(Load3000Texts)->Unit(benchmark::kMillisecond);

void FindATextByItsId(benchmark::State& state) {
    const World world;
    MakeCachedTable();
    std::vector<Strings> ids;
    for (int i = 0; i < textCount; ++i) ids.push_back(TextId(NameOfText(i)));
    // Counts each pass over the ids as 3,000 iterations, so the reported time is that of one
    // lookup. The ids are made before the loop to keep the formatting of names out of it.
    while (state.KeepRunningBatch(textCount))
        for (const Strings id : ids) benchmark::DoNotOptimize(StringTable::GetString(id).size());
}
BENCHMARK(FindATextByItsId);

}
