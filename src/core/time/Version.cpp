#include "core/time/Version.h"
#include "core/Engine.h"
#include "core/logging/QVOutput.h"
#include "engine/text/Strings.h"
#include <charconv>
#include <fmt/ranges.h>

namespace Quovell {
namespace {

std::optional<std::uint32_t> ParseDigits(std::string_view digits) {
    std::uint32_t number = 0;
    const auto [end, error] = std::from_chars(digits.begin(), digits.end(), number);
    if (error != std::errc() || end != digits.end()) return {};
    return number;
}

std::string DescribeBadPart(std::string_view part, std::size_t position, std::string_view text) {
    const std::string location =
        fmt::format("numeric identifier in location {} of version '{}' split using '.' as separator", position, text);
    if (part.empty()) return fmt::format("The {} is null or empty.", location);
    return fmt::format("The {}, which is '{}', is not an unsigned digit only number.", location, part);
}

std::span<const std::uint32_t> WithoutTrailingZeros(std::span<const std::uint32_t> numbers) {
    while (!numbers.empty() && numbers.back() == 0) numbers = numbers.first(numbers.size() - 1);
    return numbers;
}

}

Version::Version(std::string_view text) {
    if (Result<Version> parsed = Parse(text)) *this = std::move(*parsed);
    else QVOutput::LogError(parsed.error());
}

Result<Version> Version::Parse(std::string_view text) {
    if (text.empty()) return Failure("The version is null or empty");
    std::vector<std::uint32_t> numbers;
    for (const std::string& part : Split(text, '.')) {
        const std::optional<std::uint32_t> number = ParseDigits(part);
        if (!number) return Failure(DescribeBadPart(part, numbers.size() + 1, text));
        numbers.push_back(*number);
    }
    return Version(std::move(numbers));
}

std::string Version::ToString() const {
    return m_numericIdentifiers.empty() ? "0" : fmt::format("{}", fmt::join(m_numericIdentifiers, "."));
}

std::size_t Version::Hash() const {
    std::size_t hash = 0;
    for (const std::uint32_t number : WithoutTrailingZeros(m_numericIdentifiers)) hash = hash * 397 + number + 1;
    return hash;
}

std::weak_ordering Version::operator<=>(const Version& other) const {
    const auto own = WithoutTrailingZeros(m_numericIdentifiers),
               others = WithoutTrailingZeros(other.m_numericIdentifiers);
    return std::lexicographical_compare_three_way(own.begin(), own.end(), others.begin(), others.end());
}

void LoadAuthored(Version& version, const Authored& data, Loader& loader) {
    if (data.IsEmpty()) version = {};
    else if (Result<Version> parsed = Version::Parse(data.text)) version = std::move(*parsed);
    else loader.Mistake(data, parsed.error());
}

}
