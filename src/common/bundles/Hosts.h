#pragma once
#include "core/Engine.h"

// Where downloads come from. The default addresses are answered inside the program; an empty one means no connection.
namespace Hosts {

inline constexpr std::string_view localContentNetwork = "https://content.zoltvrisk.invalid/";
inline constexpr std::string_view localTimeHost = "https://time.zoltvrisk.invalid/";

extern Setting<std::string> contentNetwork, timeHost;

}
