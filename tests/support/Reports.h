#pragma once
#include "core/json/JSONSerializer.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "services/analytics/library/Analytics.h"
#include "services/platform/ServiceCalls.h"

// An analytics event as the receiver would get it, with every value as text: report["quantity"] is "3".
struct Report {
    using Fields = std::vector<std::pair<std::string, std::string>>;

    explicit Report(const JSONHashtable& event)
        : name(event.GetString("eventName")), fields(FieldsOf(*event.GetObject("eventDetail"))),
          session(FieldsOf(*event.GetObject("session"))), deviceInfo(FieldsOf(*event.GetObject("deviceInfo"))) {}
    Report(std::string name, Fields fields) : name(std::move(name)), fields(std::move(fields)) {}

    // Looks for a value in the event itself, then in the session and the device information.
    std::string operator[](std::string_view key) const {
        for (const Fields* block : {&fields, &session, &deviceInfo})
            for (const auto& field : *block)
                if (field.first == key) return field.second;
        return "(missing)";
    }

    std::string name;
    Fields fields, session, deviceInfo;

private:
    static Fields FieldsOf(const JSONHashtable& block) {
        Fields found;
        for (const auto& [key, value] : block) {
            const std::string json = JSONSerializer::Encode(value);
            found.emplace_back(key, json.starts_with('"') ? block.GetString(key) : json);
        }
        return found;
    }
};

// Returns the analytics events with this name in the files of the data folder, oldest first. Most tests have the
// setting "analytics-to-file".
inline std::vector<Report> Reports(std::string_view name) {
    std::vector<Report> reports;
    Analytics::ApplicationPause(true); // writes the events that wait for a full batch, too
    for (const std::string_view file : {AnalyticsFiles::telemetry, AnalyticsFiles::pending}) {
        const std::string path = Paths::Join(Folders::Data(), file);
        for (const std::string& line : Files::ReadLines(path).value_or(std::vector<std::string>()))
            if (line.contains(fmt::format(R"("eventName":"{}")", name)))
                reports.emplace_back(*JSONSerializer::DecodeObject(AnalyticsFiles::ParseRecord(line)->m_data));
    }
    Analytics::ApplicationPause(false);
    return reports;
}

// Returns the recorded calls to outside services with this name, such as "PublisherEvent" or "Attribution.af_login".
inline std::vector<Report> SdkReports(std::string_view name) {
    std::vector<Report> reports;
    for (const ServiceCalls::Call& call : ServiceCalls::Recorded())
        if (call.name == name)
            reports.emplace_back(std::string(name), Report::Fields(call.fields.begin(), call.fields.end()));
    return reports;
}

// Returns the value of one field from each report.
inline std::vector<std::string> ValuesOf(const std::vector<Report>& reports, std::string_view key) {
    std::vector<std::string> values;
    for (const Report& report : reports) values.push_back(report[key]);
    return values;
}
