#include "support/RecordingHand.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/device/TouchScript.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "engine/ui/pointers/HitTest.h"
#include "support/GameTest.h"

using namespace engine;

namespace {

std::string OptionsOfTheGame(int seed) {
    std::string options =
        fmt::format("--seed {} --frame-time {} --set memory={}", seed, Clock::UnscaledFrameTime(), Device::memory());
    for (const std::string_view setting : usualSettings) options += fmt::format(" --set {}", setting);
    return options + " --set now=2027-01-04T09:00Z"; // the tracks depend on the time
}

}

void RecordingHand::Do(std::string_view action) {
    // Write a time half a frame early, so that rounding never moves the action into the next frame.
    m_script += fmt::format("{:.3f} {}\n", Clock::UnscaledTime() - Clock::UnscaledFrameTime() / 2, action);
    m_playing = TouchScript::Parse(action).value().Play();
}

// Records the element's position instead of its name: a replay looks for names at another point of the frame, and might
// not find the element yet.
bool RecordingHand::Tap(std::string_view element) {
    const std::optional<Vector2> point = FindTouchPoint(element);
    if (!point) return false;
    const Vector2 place = *point / Screen::Size();
    Do(fmt::format("tap {:.3f} {:.3f} # {}", place.x, place.y, element));
    return true;
}

std::string RecordingHand::Save(std::string_view name, int seed) const {
    const std::string path = Paths::Join(Paths::Folder(Folders::Package()), fmt::format("touches/{}.txt", name));
    Files::Write(path, fmt::format("# {}\n{}", OptionsOfTheGame(seed), m_script)).value();
    return path;
}

std::string RecordingHand::ReplayCommand(int seed, std::string_view path) {
    return fmt::format("./play {} --data \"$(mktemp -d)\" --touches {}", OptionsOfTheGame(seed), path);
}
