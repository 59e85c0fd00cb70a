#pragma once
#include "common/saves/PropertyList.h"

// A save as it travels: Base64 of its text as a string of the wire format, and a zero byte.
namespace SaveState {

std::string Encode(std::string_view saveText);
// Fails for all but a whole save.
Result<PropertyList> Decode(std::string_view state);

}
