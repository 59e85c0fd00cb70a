#pragma once
#include <string>

namespace Enums {

// An error code of the game server: the hash of the error's name. EnumExtentions::GetString finds the name in a table,
// for the log and for analytics.
enum class ErrorTypes : int {};

namespace EnumExtentions {

// Returns the error's name. For an unknown code, returns its bits, such as "0x0000002A".
std::string GetString(ErrorTypes error);

}

}
