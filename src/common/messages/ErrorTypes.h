#pragma once
#include <string>

namespace Enums {

// What the game server reports as an error's code: the hash of the error's name. The game decides nothing by it and
// only names it, in the log and in analytics.
enum class ErrorTypes : int {};

namespace EnumExtentions {

// The error's name; for a code that has none, its bits: "0x0000002A".
std::string GetString(ErrorTypes error);

}

}
