#pragma once
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

// The bytes of "00 04 61".
inline std::string FromHex(std::string_view digits) {
    std::string bytes;
    for (const std::string& pair : engine::Split(digits, ' ', engine::EmptyParts::Drop))
        bytes += char(engine::ParseHex(pair).value());
    return bytes;
}
