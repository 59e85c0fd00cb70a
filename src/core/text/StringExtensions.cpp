/*
 * Classifies, filters and edits UTF-8 text. Functions that count or inspect characters first
 * decode the text to UTF-32, so that their lengths and indices count code points, not bytes.
 * Removing a substring or an ending works directly on the bytes, because those offsets are not
 * handed to the caller. The functions that try to insert or remove text return an empty optional
 * when there is nothing to do, so a caller can tell this from a changed text.
 */
#include "core/text/StringExtensions.h"
#include "engine/text/Numbers.h"
#include "engine/text/Unicode.h"
#include <algorithm>
#include <fmt/format.h>

namespace Quovell::StringExtensions {
namespace {

using engine::IsDigit, engine::IsLetter, engine::IsLetterOrDigit, engine::IsWhiteSpace;
using engine::ToUtf32, engine::ToUtf8;

bool IsCapital(char32_t character) { return engine::IsUpper(character); }
bool IsSmall(char32_t character) { return engine::IsLower(character); }

std::string KeepOnly(std::string_view text, bool (*isKept)(char32_t), std::string_view exceptions) {
    // Returns blank text unchanged instead of filtering it.
    if (IsBlank(text)) return std::string(text);
    const std::u32string alsoKept = ToUtf32(exceptions);
    std::u32string characters = ToUtf32(text);
    std::erase_if(characters, [&](char32_t character) { return !isKept(character) && !alsoKept.contains(character); });
    return ToUtf8(characters);
}

std::optional<std::string> RemoveAt(std::string_view text, std::size_t position, std::string_view part) {
    // `position` is a byte offset from find or rfind. An empty part would be found in any text, so
    // it counts as not found.
    if (part.empty() || position == text.npos) return {};
    return std::string(text).erase(position, part.size());
}

}

// Text without letters, such as "12" or "", is both upper and lower, because the two tests only
// look for a letter of the other case.
bool IsUpper(std::string_view text) { return std::ranges::none_of(ToUtf32(text), IsSmall); }
bool IsLower(std::string_view text) { return std::ranges::none_of(ToUtf32(text), IsCapital); }

bool HasSpecialChars(std::string_view text, std::string_view exceptions) {
    const std::u32string allowed = ToUtf32(exceptions);
    return std::ranges::any_of(
        ToUtf32(text), [&](char32_t character) { return !IsLetterOrDigit(character) && !allowed.contains(character); });
}

std::string ToSnake(std::string_view text, bool snakeBeforeDigitGroup, bool snakeAfterDigitGroup) {
    std::u32string snake;
    char32_t previous = 0, last = 0;
    for (const char32_t character : ToUtf32(text)) {
        if (IsLetterOrDigit(character)) {
            const bool beginsWord = !IsLetterOrDigit(last) || (IsSmall(last) && IsCapital(character)) ||
                                    (snakeBeforeDigitGroup && IsLetter(last) && IsDigit(character)) ||
                                    (snakeAfterDigitGroup && IsDigit(last) && IsLetter(character));
            // In "HTTPServer", only the small e shows that the S began a word. The underscore then
            // goes before the s already written: "https" becomes "http_s", and the result is
            // "http_server".
            const bool lastBeganWord = IsCapital(previous) && IsCapital(last) && IsSmall(character);
            if (beginsWord && !snake.empty()) snake += '_';
            else if (lastBeganWord) snake.insert(snake.end() - 1, '_');
            snake += engine::ToLower(character);
        }
        // Also runs for characters that are left out, so that in "max speed" the s sees the space
        // before it and begins a word: "max_speed".
        previous = std::exchange(last, character);
    }
    return ToUtf8(snake);
}

std::string AddSpaces(std::string_view text) {
    const std::u32string characters = ToUtf32(text);
    std::u32string spaced;
    for (std::size_t i = 0; i < characters.size(); ++i) {
        if (i > 0 && IsCapital(characters[i])) {
            // Reading characters[i + 1] is always safe, because the string ends with a 0.
            const char32_t before = characters[i - 1], after = characters[i + 1];
            // A capital after another capital gets a space only if a small letter follows:
            // "parseXMLFile" becomes "parse XML File".
            if (IsCapital(before) ? IsSmall(after) : before != ' ') spaced += ' ';
        }
        spaced += characters[i];
    }
    return ToUtf8(spaced);
}

std::string RemoveWhitespace(std::string_view text) {
    std::u32string characters = ToUtf32(text);
    std::erase_if(characters, IsWhiteSpace);
    return ToUtf8(characters);
}

std::string MakeNumeric(std::string_view text, std::string_view exceptions) {
    return KeepOnly(text, IsDigit, exceptions);
}

std::string MakeAlphanumeric(std::string_view text, std::string_view exceptions) {
    return KeepOnly(text, IsLetterOrDigit, exceptions);
}

std::string Truncate(std::string_view text, std::size_t maxLength, std::string_view truncateSuffix) {
    const std::u32string characters = ToUtf32(text);
    if (characters.size() <= maxLength) return std::string(text);
    // The suffix does not count towards `maxLength`: "abcdef" cut to 4 with "..." gives "abcd...".
    return ToUtf8(characters.substr(0, maxLength)).append(truncateSuffix);
}

// Removes the ending at most once. The result is a view into `text` and must not outlive its
// characters.
std::string_view TrimEndString(std::string_view text, std::string_view ending) {
    if (text.ends_with(ending)) text.remove_suffix(ending.size());
    return text;
}

std::optional<float> ToFloatInvariant(std::string_view text) {
    // Blank text gives 0, not an empty optional.
    return IsBlank(text) ? 0.0f : engine::ParseNumber<float>(text);
}

std::string Format0PlaceholderTime(std::string_view prefix, int minutes, int seconds, bool addNegativeSign) {
    constexpr int digitCount = 2;
    // Tests both numbers, because minutes may be 0 while seconds are negative. The sign is written
    // once, in front, since the padded numbers lose theirs.
    const bool hasSign = addNegativeSign && (minutes < 0 || seconds < 0);
    return fmt::format("{}{}{}:{}", prefix, hasSign ? "-" : "", Get0PlaceholderFormat(minutes, digitCount),
                       Get0PlaceholderFormat(seconds, digitCount));
}

std::string Get0PlaceholderFormat(int number, int digitCount) {
    // Widened to 64 bits first, because the absolute value of the smallest int does not fit in an
    // int.
    return engine::ToPaddedText(std::abs(std::int64_t(number)), digitCount);
}

std::optional<char32_t> TryGetCharacter(std::string_view text, int index) {
    const std::u32string characters = ToUtf32(text);
    if (index < 0 || index >= std::ssize(characters)) return {};
    return characters[index];
}

bool ContainsAt(std::string_view text, int index, std::string_view characters) {
    if (characters.empty()) return text.empty() && index == 0;
    // The index check has to come first, because substr throws if the index is beyond the end.
    return IsIndexValid(text, index) && ToUtf32(text).substr(index).starts_with(ToUtf32(characters));
}

int GetIndentSize(std::string_view text) {
    const std::u32string characters = ToUtf32(text);
    return int(std::ranges::find_if_not(characters, IsWhiteSpace) - characters.begin());
}

int GetLastNonWhiteSpaceIndex(std::string_view text) {
    // For "  ab ", this is 2 + 2 - 1 = 3. Blank text has no such index and gives 0.
    return IsBlank(text) ? 0 : GetIndentSize(text) + int(ToUtf32(engine::Trimmed(text)).size()) - 1;
}

std::optional<std::string> TryRemoveFirstSubstring(std::string_view text, std::string_view part) {
    return RemoveAt(text, text.find(part), part);
}

std::optional<std::string> TryRemoveLastSubstring(std::string_view text, std::string_view part) {
    return RemoveAt(text, text.rfind(part), part);
}

std::optional<std::string> TryInsertFirstText(std::string_view text, std::string_view firstText) {
    if (text.empty() || firstText.empty()) return {};
    return ToUtf8(ToUtf32(text).insert(GetIndentSize(text), ToUtf32(firstText)));
}

std::optional<std::string> TryInsertLastText(std::string_view text, std::string_view lastText) {
    if (text.empty() || lastText.empty()) return {};
    // The + 1 puts the new text behind the last visible character and before trailing white space:
    // "ab  " and ";" give "ab;  ".
    return ToUtf8(ToUtf32(text).insert(GetLastNonWhiteSpaceIndex(text) + 1, ToUtf32(lastText)));
}

}
