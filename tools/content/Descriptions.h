#pragma once
#include <string>

namespace content {

// A text of all that content may say: every described class and message with its members, records and enumerations.
// While it stays the same, the same content makes the same package, whatever else has changed in the game's code.
std::string Descriptions();

}
