#pragma once
#include "core/properties/QVPropertyList.h"

// Converts a property list to the text of its file, and back. The file contains a hash of each property's name, not the
// name itself.
namespace Quovell::PropertyFileText {

std::string Write(const QVPropertyList& properties, int clientVersion);
// Returns nothing if the text is damaged or has another version. Ignores everything after the last value.
std::optional<QVPropertyList> Read(std::string_view text, int clientVersion);

}
