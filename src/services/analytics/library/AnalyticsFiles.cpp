#include "services/analytics/library/AnalyticsFiles.h"
#include "core/json/JSONSerializer.h"
#include "core/logging/QVOutput.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "engine/text/Numbers.h"

namespace AnalyticsFiles {

namespace {

constexpr std::string_view eventIndexKey = "EventIndexKey";

std::string PathOf(std::string_view name) { return Paths::Join(Folders::Data(), name); }

void LogFailure(const Result<>& result) {
    if (!result) QVOutput::LogError(result.error());
}

// Returns nothing if the file is missing or can't be read.
std::optional<std::vector<std::string>> ReadLines(const std::string& path) {
    if (!Files::Exists(path)) return {};
    Result<std::vector<std::string>> lines = Files::ReadLines(path);
    if (lines) return std::move(*lines);
    QVOutput::LogError(lines.error());
    return {};
}

std::optional<std::string> EventIndexIn(std::string_view line) {
    const auto object = JSONSerializer::DecodeObject(line);
    return object ? object->TryGetString(eventIndexKey) : std::nullopt;
}

}

std::string Manual(int category) { return fmt::format("manual_events_{}.log", category); }

std::vector<int> ManualCategories() {
    if (!Files::FolderExists(Folders::Data())) return {};
    const Result<std::vector<std::string>> paths = Files::List(Folders::Data(), "manual_events_*.log");
    if (!paths) {
        QVOutput::LogError("Failed to restore the manual queues with exception: {0}.", paths.error());
        return {};
    }
    std::vector<int> categories;
    for (const std::string& path : *paths) {
        const std::string_view stem = Paths::Stem(path), piece = stem.substr(stem.rfind('_') + 1);
        if (const std::optional<int> category = ParseNumber<int>(piece)) categories.push_back(*category);
        else QVOutput::LogError("Category '{}' of saved Manual Analytics Event Queue is not a valid integer.", piece);
    }
    return categories;
}

void Append(std::string_view name, std::span<const AnalyticsEventDataHolder> events) {
    if (events.empty()) return;
    const std::string path = PathOf(name);
    if (name != telemetry && Files::Size(path).value_or(0) >= fullBytes) return;
    std::string lines;
    for (const auto& [data, attempts] : events)
        fmt::format_to(std::back_inserter(lines), "{{\"data\":{0}, \"event_attempts\":{1}}}\n", data, attempts);
    LogFailure(Files::Append(path, lines));
}

std::vector<AnalyticsEventDataHolder> Take(std::string_view name) {
    const std::string path = PathOf(name);
    if (!Files::Exists(path)) return {};
    std::vector<AnalyticsEventDataHolder> events;
    for (const std::string& line : ReadLines(path).value_or(std::vector<std::string>())) {
        if (line.empty()) continue;
        if (auto event = ParseRecord(line)) events.push_back(std::move(*event));
        else
            QVOutput::LogError("AnalyticsSystem::LoadAnalyticsEvents - Unable to decode event from string cache: {}",
                               line);
    }
    LogFailure(Files::Delete(path));
    return events;
}

std::optional<AnalyticsEventDataHolder> ParseRecord(std::string_view line) {
    const auto record = JSONSerializer::DecodeObject(line);
    const JSONHashtable* data = record ? record->GetObject("data") : nullptr;
    if (!data) return {};
    return AnalyticsEventDataHolder{JSONSerializer::Encode(*data), std::max(record->GetInt("event_attempts"), 0)};
}

void WriteEventIndex(int index) {
    const std::string path = PathOf(persistentData);
    std::vector<std::string> lines = ReadLines(path).value_or(std::vector<std::string>());
    std::erase_if(lines, [](const std::string& line) { return EventIndexIn(line).has_value(); });
    lines.push_back(fmt::format(R"({{"{0}":"{1}"}})", eventIndexKey, index));
    LogFailure(Files::WriteLines(path, lines));
}

std::optional<int> ReadEventIndex() {
    const auto lines = ReadLines(PathOf(persistentData));
    if (!lines) return {};
    std::optional<int> index;
    for (const std::string& line : *lines)
        if (const std::optional<std::string> text = EventIndexIn(line)) index = ParseNumber<int>(*text);
    if (!index) QVOutput::LogError("Unable to load EventIndexKey from file");
    return index;
}

}
