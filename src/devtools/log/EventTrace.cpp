#include "devtools/log/EventTrace.h"
#include "common/events/EventDispatch.h"
#include "engine/base/StartupTask.h"
#include "engine/device/Options.h"

namespace {

Setting<std::string> eventsFile("events", "", "the file that all named events are written to");

Result<> TakeEventsFile(std::string_view path, Options&) {
    eventsFile.Set(std::string(path));
    return {};
}

const OptionRow eventsOption({"--events", "FILE", "writes a line for each event that the game raises",
                              &TakeEventsFile});
const StartupTask startTrace(StartupTask::ProgramStart, &EventTrace::Start);

}

void EventTrace::Start() {
    if (eventsFile().empty()) return;
    EventTrace& trace = Shared<EventTrace>();
    trace.m_file.open(eventsFile());
    if (!trace.m_file) return LogError("The events cannot be written to {}", eventsFile());
    EventDispatch::OnRaised().Add(Bind<&EventTrace::Write>(&trace));
}

void EventTrace::Write(std::string_view name, EventArguments arguments) {
    if (name == "PostCameraUpdate") return; // it comes in every frame, and would bury the rest
    std::string line = fmt::format("{:.3f} {}", Clock::Time(), name);
    for (const EventArgument& argument : arguments) line += " " + argument.ToText();
    std::ranges::replace(line, '\n', ' ');
    m_file << line << std::endl; // at once: the last lines before a crash matter most
}
