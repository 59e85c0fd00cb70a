#pragma once
#include <string>
#include <string_view>

namespace Quovell::UrlUtils {

// Escapes an absolute address: ".../a b" becomes ".../a%20b". Returns any other text unchanged.
std::string GetEscaped(std::string_view url);

}

namespace UrlUtils = Quovell::UrlUtils;
