#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine::Urls {

// Returns whether the address begins with "http://" or "https://", in upper or lower case.
bool IsWeb(std::string_view address);
// Returns whether the address is https, or http to this machine. With other addresses, somebody on the network could
// read or change the data.
bool IsPrivate(std::string_view address);
// Returns the path behind "file://". Returns every other text unchanged.
std::string_view FilePath(std::string_view address);
// Returns the address in its normal form, with forbidden characters escaped. Returns it unchanged if it can't be
// parsed.
std::string Escaped(std::string_view address);
// Escapes a text that becomes part of an address: "a&b" becomes "a%26b". Keeps only letters, digits and "-._~" as they
// are.
std::string EscapePart(std::string_view text);
// "bücher.example" becomes "xn--bcher-kva.example". Returns nothing if this is no valid domain.
std::optional<std::string> DomainToAscii(std::string_view domain);

}
