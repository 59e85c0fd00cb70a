#pragma once
#include "core/Engine.h"
#include "core/logging/QVDebug.h"
#include "core/logging/ScopedStringBuilder.h"

namespace Quovell {

// Optional details of a log message: QVOutput::Log("landed", {.context = GetObject(), .colour = "green"});
struct LogStyle {
    Ref<const Object> context;
    std::string_view colour;
};

// Logs messages and reports errors. Can also format values, or check a condition first:
//   QVOutput::LogError("No zone named {}", name);
//   QVOutput::LogError(zones.empty(), "There are no zones");
// Messages and warnings are only logged in development builds.
class QVOutput {
public:
    static void Log(std::string_view message, const LogStyle& style = {});
    static void LogWarning(std::string_view message, const LogStyle& style = {});
    static void LogError(std::string_view message);
    static void Breadcrumb(std::string_view message);
    static void DevBreadcrumb(std::string_view message);

    template <class... Values>
    static void LogFormat(fmt::format_string<const Values&...> format, const Values&... values) {
        if (QVDebug::IsDevelopmentBuild()) Log(Fill(format, values...));
    }
    template <class First, class... Rest> using Format = fmt::format_string<const First&, const Rest&...>;
    template <class First, class... Rest>
    static void Log(Format<First, Rest...> format, const First& first, const Rest&... rest) {
        LogFormat<First, Rest...>(format, first, rest...);
    }
    template <class First, class... Rest>
    static void LogWarning(Format<First, Rest...> format, const First& first, const Rest&... rest) {
        if (QVDebug::IsDevelopmentBuild()) LogWarning(Fill(format, first, rest...));
    }
    template <class First, class... Rest>
    static void LogError(Format<First, Rest...> format, const First& first, const Rest&... rest) {
        LogError(Fill(format, first, rest...));
    }
    template <class First, class... Rest>
    static void Breadcrumb(Format<First, Rest...> format, const First& first, const Rest&... rest) {
        Breadcrumb(Fill(format, first, rest...));
    }
    template <class First, class... Rest>
    static void DevBreadcrumb(Format<First, Rest...> format, const First& first, const Rest&... rest) {
        DevBreadcrumb(Fill(format, first, rest...));
    }

    // Uses std::same_as<bool>, because a plain bool parameter would also accept a string literal as the condition.
    static void Log(std::same_as<bool> auto condition, std::string_view message, const LogStyle& style = {}) {
        if (condition) Log(message, style);
    }
    template <class... Values>
    static void LogFormat(std::same_as<bool> auto condition, fmt::format_string<const Values&...> format,
                          const Values&... values) {
        if (condition) LogFormat<Values...>(format, values...);
    }
    static void LogWarning(std::same_as<bool> auto condition, std::string_view message, const LogStyle& style = {}) {
        if (condition) LogWarning(message, style);
    }
    static void LogError(std::same_as<bool> auto condition, std::string_view message) {
        if (condition) LogError(message);
    }
    static void Breadcrumb(std::same_as<bool> auto condition, std::string_view message) {
        if (condition) Breadcrumb(message);
    }
    static void DevBreadcrumb(std::same_as<bool> auto condition, std::string_view message) {
        if (condition) DevBreadcrumb(message);
    }

    // Returns an object that collects text, and reports it as one error at the end of its scope.
    static ScopedStringBuilder GetErrorScopedStringBuilder();
    // These two log nothing: the returned object ignores all text.
    static ScopedStringBuilder GetLogScopedStringBuilder() { return {}; }
    static ScopedStringBuilder GetWarningScopedStringBuilder() { return {}; }

    static void TestNativeLogError();
    // Sets up the engine's logger. Called when the first scene has loaded.
    static void OnRuntimeMethodLoad();

private:
    static void OnErrorScopedStringBuilderDisposed(std::string text);
    template <class... Values> static std::string Fill(fmt::string_view format, const Values&... values) {
        return fmt::vformat(format, fmt::make_format_args(values...));
    }
};

}

using Quovell::QVOutput;
