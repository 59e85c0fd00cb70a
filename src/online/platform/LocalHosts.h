#pragma once
#include <string_view>

// The hosts that are answered inside the program from its start: a content network without bundles, and a time host
// that reads the device's clock. A test gives one another answer with AnswerLocally and the same address.
namespace LocalHosts {

inline constexpr std::string_view contentNetwork = "https://content.zoltvrisk.invalid/";
inline constexpr std::string_view timeHost = "https://time.zoltvrisk.invalid/";

void Open();

}
