#pragma once
#include "core/Engine.h"

// Addresses of the servers for bundles and for the current time. By default, the game itself simulates these servers.
// If an address is empty, all requests to it fail.
namespace Hosts {

inline constexpr std::string_view localContentNetwork = "https://content.zoltvrisk.invalid/";
inline constexpr std::string_view localTimeHost = "https://time.zoltvrisk.invalid/";

extern Setting<std::string> contentNetwork, timeHost;

}
