#include "devtools/log/EventTrace.h"
#include "common/events/EventDispatch.h"
#include "engine/base/StartupTask.h"
#include "engine/device/Options.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/track/segments/TrackSegment.h"

namespace {

Setting<std::string> eventsFile("events", "", "the file to which all named events are written");

Result<> TakeEventsFile(std::string_view path, Options&) {
    eventsFile.Set(std::string(path));
    return {};
}

const OptionRow eventsOption({"--events", "FILE", "writes a line for each event that the game raises",
                              &TakeEventsFile});
const StartupTask startTrace(StartupTask::ProgramStart, &EventTrace::Start);

// Describes where the runner is, and which gameplay templates were placed there.
std::string PlaceOfTheRunner() {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    const Ref<TrackSegment> piece = runner ? runner->CurrentSegment() : nullptr;
    if (!piece) return {};
    std::string place =
        fmt::format(" at {:.0f} on \"{}\", {}", runner->TrackPosition(), piece->Name(), NameOf(runner->GetLane()));
    for (const Ref<Object>& container : piece->TemplateContainers())
        if (container) place += ", " + container->Name();
    return place;
}

}

void EventTrace::Start() {
    if (eventsFile().empty()) return;
    EventTrace& trace = Shared<EventTrace>();
    trace.m_file.open(eventsFile());
    if (!trace.m_file) return LogError("The events cannot be written to {}", eventsFile());
    EventDispatch::OnRaised().Add(Bind<&EventTrace::Write>(&trace));
}

void EventTrace::Write(std::string_view name, EventArguments arguments) {
    if (name == "PostCameraUpdate") return; // skip this event, which is sent in every frame
    std::string line = fmt::format("{:.3f} {}", Clock::Time(), name);
    for (const EventArgument& argument : arguments) line += " " + argument.ToText();
    if (name == "OnZoltDeath") line += PlaceOfTheRunner();
    std::ranges::replace(line, '\n', ' ');
    m_file << line << std::endl; // flushes the line, because the last lines before a crash are the most important
}
