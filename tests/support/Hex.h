#pragma once
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

// Converts hexadecimal numbers to bytes: "61 62" becomes "ab".
inline std::string FromHex(std::string_view digits) {
    std::string bytes;
    for (const std::string& pair : engine::Split(digits, ' ', engine::EmptyParts::Drop))
        bytes += char(engine::ParseHex(pair).value());
    return bytes;
}
