/*
 * Stores why the program can't go on and asks the World to quit, after which Application::Run
 * reports the reason.
 */
#include "engine/device/Fatal.h"
#include "engine/base/Shared.h"
#include "engine/scene/World.h"
#include <fmt/format.h>

namespace engine::Fatal {
namespace {

struct State {
    std::optional<std::string> reason;
};

}

void GiveUp(std::string reason) {
    // The first reason stays; later calls change nothing.
    if (Reason()) return;
    Shared<State>().reason = std::move(reason);
    World::RequestQuit();
}

const std::optional<std::string>& Reason() { return Shared<State>().reason; }

std::string DamagedInstallation(std::string_view what) {
    return fmt::format("the installation is damaged; please install the game again ({})", what);
}

}
