#pragma once
#include <string>
#include <string_view>

namespace Quovell::UrlUtils {

// The escaped absolute form; unchanged if it is no address. In one with spaces, a "+" before the query is escaped too,
// or the server would take it for a space.
std::string GetEscaped(std::string_view url);

}

namespace UrlUtils = Quovell::UrlUtils;
