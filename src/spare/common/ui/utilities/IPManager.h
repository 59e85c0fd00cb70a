#pragma once
#include "core/Engine.h"
#include <string>
#include <vector>

// Lists the network addresses of this device as texts, for developers.
namespace IPManager {

enum class ADDRESSFAM { IPv4, IPv6 };

// If includeDetails is true, each IPv4 address is followed by the name and type of its network interface.
std::vector<std::string> GetAllIPs(ADDRESSFAM family, bool includeDetails);
// Returns the last address of GetAllIPs, or an empty text if there is none.
std::string GetIP(ADDRESSFAM family);

}
