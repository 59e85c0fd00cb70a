#pragma once
#include "engine/base/Listeners.h"
#include <fmt/format.h>
#include <string>
#include <string_view>

namespace engine {

enum class Severity { Error, Assert, Warning, Log, Exception };

struct LogLine {
    Severity severity = Severity::Log;
    std::string text;
    std::string stack; // names of the hooks and routines in which it arose, innermost first, one a line

    bool IsError() const { return severity != Severity::Warning && severity != Severity::Log; }
};

// The program's one log. Writing is allowed on any thread, all else on the main thread.
namespace Logger {

void Write(Severity severity, std::string text, std::string stack = {});

void SetEnabled(bool enabled);
bool Enabled();
// The mildest severity that passes: `Log` lets all through, `Error` only errors, asserts and exceptions.
void SetFilter(Severity mildest);
Severity Filter();

// Every line that passes; those of other threads come in the next frame.
Listeners<const LogLine&>& OnLine();
// Every line that passes, on the thread that writes it. One listener; an empty one takes it off.
void SetThreadListener(std::function<void(const LogLine&)> listener);
// Exceptions that the engine has caught, with a running number, whatever the filter says.
Listeners<const LogLine&, int>& OnException();

// Where lines end up, by default standard error. Errors arrive there even while the logger is off, so that nothing can
// hide them from a test. Answers with the former one.
using Sink = std::function<void(const LogLine&)>;
Sink SetSink(Sink sink);
// Errors, asserts and exceptions since the world began.
int ErrorCount();

// For the world: hands over the lines of other threads; starts afresh.
void Flush();
void Reset();

}

template <class... Values> void LogInfo(fmt::format_string<Values...> format, Values&&... values) {
    Logger::Write(Severity::Log, fmt::format(format, std::forward<Values>(values)...));
}
template <class... Values> void LogWarning(fmt::format_string<Values...> format, Values&&... values) {
    Logger::Write(Severity::Warning, fmt::format(format, std::forward<Values>(values)...));
}
template <class... Values> void LogError(fmt::format_string<Values...> format, Values&&... values) {
    Logger::Write(Severity::Error, fmt::format(format, std::forward<Values>(values)...));
}
// Inside a catch block: logs the exception and tells its listeners.
void LogCaught(std::string_view where);

}
