#pragma once
#include <optional>
#include <string>

// For what the program cannot go on without. It quits, tells the first reason to the player, and ends with code 1.
namespace engine::Fatal {

void GiveUp(std::string reason);
const std::optional<std::string>& Reason();
// The reason for a missing or broken file of the package. `what` names it.
std::string DamagedInstallation(std::string_view what);

}
