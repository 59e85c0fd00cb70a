/*
 * Measures the JSON code on two kinds of text: a long reply with thousands of entries, which is
 * decoded without a target type, and a small record with described fields, which is read and
 * written. The texts to be read are made before the loops, so only the conversion is timed.
 */
#include "core/json/JSONRecord.h"
#include "core/json/JSONSerializer.h"
#include <benchmark/benchmark.h>

namespace {

struct SaveRecord {
    int m_level = 12, m_experience = 48'200, m_rings = 153'000, m_gems = 37, m_runs = 912, m_revives = 41;
    int m_bestScore = 2'400'150, m_bestDistance = 18'200, m_cards = 64, m_zone = 3, m_streak = 5, m_boosters = 9;
    bool m_unlocked = true, m_seen = false, m_favourite = true;
    float m_volume = 0.8f, m_multiplier = 12.5f;
    std::string m_character = "zolt", m_lastPlayed = "05/03/2024 17:08",
                m_guid = "0f343b09-3112-6a20-f133-d67c2b018a3b";

    DESCRIBE(SaveRecord, void, m_level, m_experience, m_rings, m_gems, m_runs, m_revives, m_bestScore, m_bestDistance,
             m_cards, m_zone, m_streak, m_boosters, m_unlocked, m_seen, m_favourite, m_volume, m_multiplier,
             m_character, m_lastPlayed, m_guid)
};

// The length of the text ends the loop, not the number of entries, so the result runs slightly
// over a million characters. Entry 42 has an id that ends in 000000000042 and a score of 42 * 7919
// = 332598. The raw string keeps the escape in the name as it is, which leaves it to the decoder.
// Each entry ends in a comma, even the last, so the decoder must accept that.
std::string ReplyOfOneMegabyte() {
    std::string json = R"({"Entries":[)";
    for (int i = 0; json.size() < 1'000'000; ++i)
        json += fmt::format(R"({{"PlayerId":"0f343b09-3112-6a20-f133-{:012}", "Name":"Runner \u00e9 {}", "Score":{}, )"
                            R"("Distance":{}.25, "Banned":false, "Boosters":[1, 4], "LastSynced":1732705758}}, )",
                            i, i, i * 7919, i);
    return json + "]}";
}

void JsonReadReply(benchmark::State& state) {
    const std::string json = ReplyOfOneMegabyte();
    benchmark::DoNotOptimize(JSONSerializer::TryDecode(json).value()); // fills the memory pools before the measurement
    for (auto _ : state) benchmark::DoNotOptimize(JSONSerializer::Decode(json));
}
BENCHMARK(JsonReadReply)->Unit(benchmark::kMillisecond);

void JsonReadSaveRecord(benchmark::State& state) {
    SaveRecord record;
    // Written from the record itself, so the keys match the fields that are read back.
    const std::string json = JSONRecord::Write(record);
    for (auto _ : state) benchmark::DoNotOptimize(JSONRecord::ReadInto(record, json));
}
BENCHMARK(JsonReadSaveRecord);

void JsonWriteSaveRecord(benchmark::State& state) {
    const SaveRecord record;
    for (auto _ : state) benchmark::DoNotOptimize(JSONRecord::Write(record));
}
BENCHMARK(JsonWriteSaveRecord);

}
