#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// An event in the form in which it is queued, stored and sent.
struct AnalyticsEventDataHolder {
    std::string m_data;      // a JSON object
    int m_eventAttempts = 0; // number of failed attempts to post the event
};

// Stores events in the data folder, so that unsent events survive a restart. Each line is one event:
//   {"data":{...}, "event_attempts":0}
namespace AnalyticsFiles {

inline constexpr std::string_view pending = "pending_events.log", failed = "failed_events.log",
                                  telemetry = "telemetry_events.log", persistentData = "persistent_data.log";
std::string Manual(int category);
// Finds the files "manual_events_<category>.log" in the data folder, and returns their categories.
std::vector<int> ManualCategories();

// A file of unsent events gets no more events when it has reached this size. Otherwise, it could fill the disk.
inline constexpr std::int64_t fullBytes = 512 << 10;
void Append(std::string_view name, std::span<const AnalyticsEventDataHolder> events);
// Returns the events in the file `name`, and deletes the file.
std::vector<AnalyticsEventDataHolder> Take(std::string_view name);
std::optional<AnalyticsEventDataHolder> ParseRecord(std::string_view line);

void WriteEventIndex(int index);
std::optional<int> ReadEventIndex();

}
