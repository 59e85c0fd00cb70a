#pragma once
#include <optional>
#include <string>

// Ends the program when it can't go on, for example if its package is missing. The player sees the reason, and the exit
// code is 1.
namespace engine::Fatal {

void GiveUp(std::string reason);
const std::optional<std::string>& Reason();
// Returns an error text that tells the player that the installation is damaged. `what` names the missing or broken
// file.
std::string DamagedInstallation(std::string_view what);

}
