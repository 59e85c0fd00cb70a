/*
 * Parses version texts into three numbers and compares them from the major number down. Both
 * public functions split the text at the dots and share FirstThree, but only TryParseStringToInts
 * rejects extra parts.
 */
#include "spare/services/platform/identity/VersionTexts.h"
#include "engine/device/Device.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

namespace VersionIdentifiers {

namespace {

std::optional<Numbers> FirstThree(std::span<const std::string> parts) {
    Numbers numbers;
    for (std::size_t i = 0; i < numbers.size(); ++i) {
        const std::optional<int> number = i < parts.size() ? ParseNumber<int>(parts[i]) : std::nullopt;
        if (!number) return {};
        numbers[i] = *number;
    }
    return numbers;
}

}

const std::string& BundleIdentifier() { return Device::packageName(); }

std::optional<Numbers> TryParseStringToInts(std::string_view text) {
    const std::vector<std::string> parts = Split(text, '.');
    return parts.size() == 3 ? FirstThree(parts) : std::nullopt;
}

Comparison CheckVersionNumbers(std::string_view toCheck, std::string_view expected, int depth) {
    // value() throws std::bad_optional_access if either text lacks three leading numbers.
    const Numbers mine = FirstThree(Split(toCheck, '.')).value(), other = FirstThree(Split(expected, '.')).value();
    // The first difference decides. For "1.2.3" and "1.2.9", depth 1 gives Equal and depth 2 gives
    // Older. If all three numbers are equal, a depth above 2 makes at() throw.
    for (int i = 0; i <= depth; ++i)
        if (mine.at(i) != other.at(i)) return mine[i] > other[i] ? Comparison::Newer : Comparison::Older;
    return Comparison::Equal;
}

}
