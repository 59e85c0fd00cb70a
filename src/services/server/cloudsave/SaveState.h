#pragma once
#include "common/saves/PropertyList.h"

// Encodes a save for its transfer to the server, and decodes it again. The format is Base64. It contains the save's
// text, written with NetworkBuffer::WriteString, and a zero byte.
namespace SaveState {

std::string Encode(std::string_view saveText);
// Fails unless the text contains a complete save.
Result<PropertyList> Decode(std::string_view state);

}
