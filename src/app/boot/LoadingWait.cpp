#include "app/boot/LoadingWait.h"
#include "common/events/LoadEvent.h"
#include "core/logging/QVOutput.h"

namespace {

constexpr double patience = 10; // seconds of game time before WaitFor logs what is still missing

// Waits until `missing` returns an empty text. If this takes too long, logs the returned text.
Routine WaitFor(std::function<std::string()> missing, Severity severity) {
    const double end = Clock::Time() + patience;
    co_await Until([&] { return Clock::Time() > end || missing().empty(); });
    if (const std::string subject = missing(); !subject.empty()) {
        const std::string text = fmt::format("Loading has waited {} seconds for {}", patience, subject);
        if (severity == Severity::Error) QVOutput::LogError(text);
        else QVOutput::LogWarning(text);
    }
    co_await Until([&] { return missing().empty(); });
}

}

Routine LoadingWait(std::string subject, std::function<bool()> isThere, Severity severity) {
    return WaitFor([=] { return isThere() ? "" : subject; }, severity);
}

Routine WaitForRoots() {
    return WaitFor([] { return fmt::to_string(fmt::join(LoadEvent::MissingRoots(), ", ")); }, Severity::Error);
}
