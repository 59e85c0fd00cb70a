/*
 * Converts properties to the text of a save and back. Parse is lenient: it reports a wrong count
 * or checksum in Contents, and fails only if the start, the size, the count line or a repeated
 * name makes the text unusable. ParseWhole also refuses a wrong count, but still accepts a wrong
 * checksum. Write and EndsWithItsChecksum must agree on which bytes the checksum covers.
 */
#include "common/saves/SaveText.h"
#include "engine/io/Crypto.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

namespace {

// Parse checks only for the minus sign, so it accepts saves of any version number.
constexpr std::string_view saveVersion = "-3";
// If this changes, the checksums of all existing saves no longer fit.
constexpr std::string_view checksumSalt = "Saltmere Tide";
constexpr std::size_t headLines = 2;

void AppendLine(std::string& text, std::string_view line) {
    text += line;
    text += '\n';
}

// Calculates the same value as QVCRC32, but faster.
std::uint32_t Checksum(std::string_view text) {
    const auto isAscii = [](char byte) { return (byte & 0x80) == 0; };
    std::uint32_t crc = 0;
    for (auto plain = text.begin(); plain != text.end();) {
        const auto wide = std::find_if_not(plain, text.end(), isAscii);
        crc = Crypto::Crc32({plain, wide}, crc);
        plain = std::find_if(wide, text.end(), isAscii);
        // Only the low byte of each UTF-16 unit counts: "é" (U+00E9) adds the byte E9, not its two
        // UTF-8 bytes.
        for (const char16_t unit : ToUtf16(std::string_view(wide, plain)))
            crc = Crypto::Crc32(std::string(1, char(unit)), crc);
    }
    return ~Crypto::Crc32(checksumSalt, crc);
}

bool EndsWithItsChecksum(std::string_view text) {
    // Without this, the search below would find the final line break. For "-3\n0\n123\n", the last
    // line is then "123", and the checksum covers "-3\n0\n".
    if (text.ends_with('\n')) text.remove_suffix(1);
    const std::size_t lastLine = text.rfind('\n') + 1;
    return ParseNumber<std::uint32_t>(text.substr(lastLine)) == Checksum(text.substr(0, lastLine));
}

}

Result<SaveText::Contents> SaveText::Parse(std::string_view text) {
    if (!text.starts_with('-')) return Failure("it does not begin with a version");
    if (text.size() > largestSize) return Failure("it is far larger than any save");
    const std::vector<std::string> lines = SplitLines(text);
    const auto count = lines.size() >= headLines ? ParseNumber<std::uint64_t>(lines[1]) : std::nullopt;
    if (!count) return Failure("its count of properties is no number");

    Contents contents;
    std::size_t next = headLines;
    // With a count of 2, the names are in lines[2] and lines[4], and `next` ends at 6, the place
    // of the checksum. Set returns false for a repeated name, even in other case, so each pass
    // adds exactly one property.
    for (; contents.properties.size() < *count && next < lines.size(); next += 2) {
        const std::string_view value = next + 1 < lines.size() ? lines[next + 1] : std::string_view();
        if (!contents.properties.Set(lines[next], value))
            return Failure(fmt::format("the name in line {} occurs twice", next + 1));
    }
    const bool endsLine = text.ends_with('\n') || text.ends_with('\r');
    // The checksum may be missing, but then the text must end with a line break; otherwise the
    // last value could be cut short. If the last value's line is missing, `next` is past the end
    // and neither case fits.
    const bool onlyChecksumIsLeft = lines.size() == next + 1 || (lines.size() == next && endsLine);
    contents.fitsItsCount = contents.properties.size() == *count && onlyChecksumIsLeft;
    contents.fitsItsChecksum = EndsWithItsChecksum(text);
    return contents;
}

Result<PropertyList> SaveText::ParseWhole(std::string_view text) {
    Result<Contents> contents = Parse(text);
    if (!contents) return Failure(contents.error());
    if (!contents->fitsItsCount) return Failure("it has not as many properties as it says");
    return std::move(contents->properties);
}

void SaveText::Write(const PropertyList& properties, std::string& text) {
    text.clear();
    AppendLine(text, saveVersion);
    AppendLine(text, ToText(properties.size()));
    for (const PropertyList::Property& property : properties) {
        AppendLine(text, property.name);
        AppendLine(text, property.value);
    }
    AppendLine(text, ToText(Checksum(text)));
}
