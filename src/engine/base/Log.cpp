/*
 * Passes log lines to an output, to a function on the writing thread, and to listeners on the main
 * thread. Write counts and filters a line, then serves the first two under a lock. Lines of other
 * threads wait in a queue until Flush, because the listener lists have no lock of their own.
 * LogCaught makes a line of the current exception, tells the exception listeners on the main
 * thread, and then uses Write.
 */
#include "engine/base/Log.h"
#include <atomic>
#include <cstdio>
#include <mutex>
#include <ranges>
#include <system_error>
#include <thread>

namespace engine {
namespace {

void WriteToConsole(const LogLine& line) {
    const char* mark = line.IsError() ? "error: " : line.severity == Severity::Warning ? "warning: " : "";
    std::string text = fmt::format("{}{}\n", mark, line.text);
    for (const auto place : std::views::split(line.stack, '\n'))
        text += fmt::format("    in {}\n", std::string_view(place));
    std::fputs(text.c_str(), stderr);
}

// The atomics are used on any thread without the lock. The listener lists and `depth` have no
// protection and belong to the main thread.
struct State {
    std::atomic<bool> enabled = true;
    std::atomic<Severity> filter = Severity::Log;
    std::atomic<int> errors = 0;

    // Protects sink, threadListener and fromOtherThreads. Recursive, because a listener may log.
    std::recursive_mutex lock;
    Logger::Sink sink = WriteToConsole;
    std::function<void(const LogLine&)> threadListener;
    std::vector<LogLine> fromOtherThreads;

    Listeners<const LogLine&> onLine;
    Listeners<const LogLine&, int> onException;
    int depth = 0; // nesting depth of listener calls, because a listener may itself log something
};

// Never destroyed, so that the last destructor of the program can still log.
State& TheLog() {
    static State& state = *new State;
    return state;
}

// Taken while globals are initialised, so the main thread must do that.
const std::thread::id mainThread = std::this_thread::get_id();

bool Passes(const LogLine& line) {
    const Severity mildest = TheLog().filter;
    return TheLog().enabled && (line.IsError() || mildest == Severity::Log || line.severity == mildest);
}

// Passes a log line to the log's listeners and catches their exceptions. Limits nested calls, because a listener may
// log a line itself.
template <class... Arguments>
void Tell(Listeners<const LogLine&, Arguments...>& listeners, const LogLine& line, Arguments... more) {
    constexpr int deepest = 4;
    State& log = TheLog();
    if (log.depth >= deepest) return;
    ++log.depth;
    try {
        listeners(line, more...);
    } catch (...) {
        // Runs while `depth` is still raised, because it calls Tell again. A listener that throws
        // every time is called at depths 1 to 4, and then the chain ends.
        LogCaught("a listener of the log");
    }
    --log.depth;
}

// The rethrow needs a current exception: without one, `throw;` ends the program. The same holds
// for CaughtCode.
std::string CaughtText() try { throw; } catch (const std::exception& error) {
    return error.what();
} catch (...) {
    return "unknown exception";
}

int CaughtCode() try { throw; } catch (const std::system_error& error) {
    return error.code().value();
} catch (...) {
    return 0;
}

}

void Logger::Write(Severity severity, std::string text, std::string stack) {
    State& log = TheLog();
    const LogLine line{severity, std::move(text), std::move(stack)};
    const bool passes = Passes(line);
    if (line.IsError()) ++log.errors;
    {
        // The sink and the thread listener run under the lock, so they get lines from different
        // threads one at a time. The lock ends before Tell, so slow listeners don't hold up other
        // threads.
        const std::lock_guard guard(log.lock);
        if (log.sink && (passes || line.IsError())) log.sink(line);
        if (!passes) return;
        if (log.threadListener) log.threadListener(line);
        if (std::this_thread::get_id() != mainThread) return log.fromOtherThreads.push_back(line);
    }
    Tell(log.onLine, line);
}

void Logger::SetEnabled(bool enabled) { TheLog().enabled = enabled; }
bool Logger::Enabled() { return TheLog().enabled; }
void Logger::SetFilter(Severity mildest) { TheLog().filter = mildest; }
Severity Logger::Filter() { return TheLog().filter; }
Listeners<const LogLine&>& Logger::OnLine() { return TheLog().onLine; }
Listeners<const LogLine&, int>& Logger::OnException() { return TheLog().onException; }
int Logger::ErrorCount() { return TheLog().errors; }

void Logger::SetThreadListener(std::function<void(const LogLine&)> listener) {
    const std::lock_guard guard(TheLog().lock);
    TheLog().threadListener = std::move(listener);
}

Logger::Sink Logger::SetSink(Sink sink) {
    const std::lock_guard guard(TheLog().lock);
    return std::exchange(TheLog().sink, std::move(sink));
}

void Logger::Flush() {
    State& log = TheLog();
    std::unique_lock guard(log.lock);
    // Takes the whole queue at once and unlocks before the listeners run. Lines that other threads
    // write meanwhile wait for the next Flush.
    const std::vector<LogLine> lines = std::exchange(log.fromOtherThreads, {});
    guard.unlock();
    for (const LogLine& line : lines) Tell(log.onLine, line);
}

// The function set with SetSink stays in place. Queued lines are dropped without reaching the
// listeners.
void Logger::Reset() {
    State& log = TheLog();
    const std::lock_guard guard(log.lock);
    log.enabled = true;
    log.filter = Severity::Log;
    log.errors = 0;
    log.threadListener = nullptr;
    log.fromOtherThreads.clear();
    log.onLine.RemoveAll();
    log.onException.RemoveAll();
}

void LogCaught(std::string_view where) {
    const LogLine line{Severity::Exception, CaughtText(), std::string(where)};
    if (std::this_thread::get_id() == mainThread) Tell(TheLog().onException, line, CaughtCode());
    Logger::Write(line.severity, line.text, line.stack);
}

}
