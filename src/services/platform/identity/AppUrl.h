#pragma once
#include <string_view>

// Opens a link into another app. This platform cannot, and says so: the caller turns to the web.
namespace AppUrl {

constexpr bool OpenAppUrl(std::string_view /*address*/) { return false; }
constexpr bool Open(std::string_view address) { return OpenAppUrl(address); }

}
