/*
 * Hashes text with non-ASCII characters by changing the case of the whole text, then hashing its
 * UTF-16 units.
 */
#include "core/QVCRC32.h"
#include "engine/text/Unicode.h"
#include <string>

namespace {

std::string GetStringForCase(std::string_view text, QVCRC32::Case stringCase) {
    if (stringCase == QVCRC32::Case::Upper) return engine::ToUpper(text);
    if (stringCase == QVCRC32::Case::Lower) return engine::ToLower(text);
    return std::string(text);
}

}

std::uint32_t QVCRC32::GenerateBeyondAscii(std::string_view text, Case stringCase) {
    std::uint32_t hash = CRCSeed;
    // Step uses only the low byte of a unit, so U+0141 counts like 'A' (0x41).
    for (const char16_t unit : engine::ToUtf16(GetStringForCase(text, stringCase))) hash = Step(hash, unit);
    return hash;
}
