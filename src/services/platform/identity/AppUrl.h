#pragma once
#include <string_view>

// On a phone, these functions would open a link in another app. In this desktop version of the game, they always return
// false, and the caller opens a web page.
namespace AppUrl {

constexpr bool OpenAppUrl(std::string_view /*address*/) { return false; }
constexpr bool Open(std::string_view address) { return OpenAppUrl(address); }

}
