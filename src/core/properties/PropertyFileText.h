#pragma once
#include "core/properties/QVPropertyList.h"

// A property list as the lines that its file holds: the client version, the count, then each hash and its value.
namespace Quovell::PropertyFileText {

std::string Write(const QVPropertyList& properties, int clientVersion);
// None for a damaged text, and for one of another version. What follows the last value is ignored.
std::optional<QVPropertyList> Read(std::string_view text, int clientVersion);

}
