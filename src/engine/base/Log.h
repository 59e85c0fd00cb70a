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
    // What was running when this was logged, such as a component or routine; innermost first, one per line.
    std::string stack;

    bool IsError() const { return severity != Severity::Warning && severity != Severity::Log; }
};

// The log of the program. Write may be called on any thread, all other functions only on the main thread.
namespace Logger {

void Write(Severity severity, std::string text, std::string stack = {});

void SetEnabled(bool enabled);
bool Enabled();
// Sets which lines are logged. `Log` allows all lines, `Warning` hides plain log lines, and `Error` allows only errors,
// asserts and exceptions.
void SetFilter(Severity mildest);
Severity Filter();

// Called for every log line that passes the log filter. Lines from other threads come in the next frame.
Listeners<const LogLine&>& OnLine();
// Sets the function that gets each log line that passes the log filter, on the thread that writes the line. An empty
// function removes the previous one.
void SetThreadListener(std::function<void(const LogLine&)> listener);
// Called for every exception that the engine catches on the main thread, even while the log is disabled. The `int` is
// the code of a std::system_error, or else 0.
Listeners<const LogLine&, int>& OnException();

// A function that outputs log lines. The default function writes to standard error. Errors are output even while the
// log is disabled, so that a test can't miss them.
using Sink = std::function<void(const LogLine&)>;
// Returns the previous function.
Sink SetSink(Sink sink);
// The number of errors, asserts and exceptions since the World began.
int ErrorCount();

// Calls the OnLine() listeners for log lines that other threads have written. Called by the World in every frame.
void Flush();
// Enables the log, removes its filter and all listeners, and sets the error counts to 0. Called when a World begins.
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
// Logs the current exception and notifies the OnException listeners. Call this inside a catch block.
void LogCaught(std::string_view where);

}
