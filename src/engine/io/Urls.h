#pragma once
#include <optional>
#include <string>
#include <string_view>

// Web addresses and their parts.
namespace engine::Urls {

// Whether it begins with "http://" or "https://", in any case.
bool IsWeb(std::string_view address);
// Whether nobody on the way can read or change what travels: https, or http to this very machine.
bool IsPrivate(std::string_view address);
// The path in "file://" and a path; every other text as it is.
std::string_view FilePath(std::string_view address);
// The absolute form, with all escaped that may not stand in an address; unchanged when it cannot be parsed.
std::string Escaped(std::string_view address);
// Escapes everything but letters, digits and "-._~", for a value inside an address.
std::string EscapePart(std::string_view text);
// "bücher.example" as "xn--bcher-kva.example"; none for what is no domain name.
std::optional<std::string> DomainToAscii(std::string_view domain);

}
