#include "services/social/SocialMessages.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

namespace SocialMessages {

namespace {

constexpr std::size_t headLines = 2, linesOfARow = 5;

SocialUserProfile::ProfileSource SourceOf(std::string_view word) {
    using enum SocialUserProfile::ProfileSource;
    return EqualIgnoringCase(word, "fb") ? Facebook : EqualIgnoringCase(word, "gc") ? GameCenter : Multiple;
}

}

std::optional<SignIn> ReadSignIn(std::string_view message) {
    const std::vector<std::string> lines = Split(message, '\n');
    if (lines.empty() || !EqualIgnoringCase(lines[0], "true")) return SignIn{};
    if (lines.size() < 3 || lines[1].empty()) return {};
    return SignIn{true, lines[1], lines[2]};
}

std::optional<std::vector<Row>> ReadLeaderboard(std::string_view message) {
    const std::vector<std::string> lines = Split(message, '\n');
    if (lines.size() < headLines) return {};
    const int count = ParseNumber<int>(lines[1]).value_or(-1);
    if (count < 0 || std::size_t(count) > (lines.size() - headLines) / linesOfARow) return {};

    std::vector<Row> rows;
    for (int index = 0; index < count; ++index) {
        const std::span fields = std::span(lines).subspan(headLines + index * linesOfARow, linesOfARow);
        const std::optional value = ParseNumber<std::int64_t>(fields[2]);
        const std::optional picture = ParseNumber<std::uint64_t>(fields[4]);
        if (!value || !picture) return {};
        rows.push_back({{fields[0], *value, index + 1, fields[2]}, fields[1], SourceOf(fields[3]), *picture});
    }
    return rows;
}

}
