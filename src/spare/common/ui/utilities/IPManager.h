#pragma once
#include "core/Engine.h"

#include <string>
#include <vector>

// The network addresses of this device, as texts for a developer to read.
namespace IPManager {

enum class ADDRESSFAM { IPv4, IPv6 };

// With details, the name of its interface follows each IPv4 address.
std::vector<std::string> GetAllIPs(ADDRESSFAM family, bool includeDetails);
// The last of them; empty if there is none.
std::string GetIP(ADDRESSFAM family);

}
