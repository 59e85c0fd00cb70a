#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// An event as it is queued, stored and sent.
struct AnalyticsEventDataHolder {
    std::string m_data;      // a JSON object
    int m_eventAttempts = 0; // posts that have failed
};

// The files in the data folder in which events outlast a pause or a restart, one event a line:
//   {"data":{...}, "event_attempts":0}
// Whatever fails is logged and given up.
namespace AnalyticsFiles {

inline constexpr std::string_view pending = "pending_events.log", failed = "failed_events.log",
                                  telemetry = "telemetry_events.log", persistentData = "persistent_data.log";
std::string Manual(int category);
// Those that have a file.
std::vector<int> ManualCategories();

// A file of this size takes no more, or a receiver that never answers would fill the disk.
inline constexpr std::int64_t fullBytes = 512 << 10;
void Append(std::string_view name, std::span<const AnalyticsEventDataHolder> events);
// Reads it and deletes it.
std::vector<AnalyticsEventDataHolder> Take(std::string_view name);
std::optional<AnalyticsEventDataHolder> ParseRecord(std::string_view line);
void DeleteEvents(); // in all files

void WriteEventIndex(int index);
std::optional<int> ReadEventIndex();

}
