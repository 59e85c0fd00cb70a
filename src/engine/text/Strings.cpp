/*
 * Trims, splits, searches and replaces in UTF-8 text, and makes random identifiers. Split() is the
 * base of two others: ReplaceAll() joins its parts again, and MatchesWildcards() looks for its
 * pieces in order. Trimmed() and WithoutByteOrderMark() return views into the caller's text, which
 * must outlive them.
 */
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include <algorithm>
#include <fmt/format.h>
#include <random>

namespace engine {

std::string_view Trimmed(std::string_view text) {
    const auto isVisible = [](char byte) { return byte > ' ' && byte <= '~'; };
    // Return quickly in the usual case, in which there is nothing to trim.
    if (!text.empty() && isVisible(text.front()) && isVisible(text.back())) return text;

    // Both start at the end, so a text of white space alone gives an empty view.
    std::size_t begin = text.size(), end = text.size();
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t start = at;
        if (IsWhiteSpace(NextCharacter(text, at))) continue;
        begin = std::min(begin, start);
        // NextCharacter() has moved `at` past the visible character, so a last character of
        // several bytes stays whole.
        end = at;
    }
    return text.substr(begin, end - begin);
}

std::vector<std::string> Split(std::string_view text, std::string_view separator, EmptyParts empty) {
    std::vector<std::string> parts;
    while (true) {
        // An empty separator would be found at 0 again and again without shortening the text, so
        // the whole text becomes one part.
        const std::size_t end = separator.empty() ? text.npos : text.find(separator);
        const std::string_view part = text.substr(0, end);
        if (!part.empty() || empty == EmptyParts::Keep) parts.emplace_back(part);
        if (end == text.npos) return parts;
        text.remove_prefix(end + separator.size());
    }
}

std::vector<std::string> SplitLines(std::string_view text) {
    std::vector<std::string> lines;
    while (!text.empty()) {
        // Skips as many bytes as the new line holds: "a\r\n\nb" gives "a", "" and "b".
        text.remove_prefix(lines.emplace_back(text.substr(0, text.find_first_of("\r\n"))).size());
        if (text.starts_with('\r')) text.remove_prefix(1);
        if (text.starts_with('\n')) text.remove_prefix(1);
    }
    return lines;
}

std::string_view WithoutByteOrderMark(std::string_view text) {
    constexpr std::string_view mark = "\xEF\xBB\xBF";
    return text.starts_with(mark) ? text.substr(mark.size()) : text;
}

std::string ReplaceAll(std::string_view text, std::string_view what, std::string_view with) {
    return fmt::to_string(fmt::join(Split(text, what), with));
}

bool MatchesWildcards(std::string_view text, std::string_view pattern) {
    // The first piece must start the text and the last must end it. Matched text is cut off, so
    // pieces can't overlap: "ab*ba" rejects "aba", because only "a" is left for "ba".
    const std::vector<std::string> pieces = Split(pattern, '*');
    if (pieces.size() == 1) return text == pattern;
    if (!text.starts_with(pieces.front())) return false;
    text.remove_prefix(pieces.front().size());
    for (std::size_t i = 1; i + 1 < pieces.size(); ++i) {
        const std::size_t found = text.find(pieces[i]);
        if (found == text.npos) return false;
        text.remove_prefix(found + pieces[i].size());
    }
    return text.ends_with(pieces.back());
}

std::string NewGuid() {
    std::random_device source;
    // `c` fills two fields: its top 14 bits fit below the two marker bits, and its low 16 bits
    // follow.
    const std::uint32_t a = source(), b = source(), c = source(), d = source();
    // The digit 4 and the top bits of 0x8000 mark the identifier as a random one (GUID version 4).
    return fmt::format("{:08x}-{:04x}-4{:03x}-{:04x}-{:04x}{:08x}", a, b >> 16, b & 0xFFF, 0x8000 | c >> 18, c & 0xFFFF,
                       d);
}

}
