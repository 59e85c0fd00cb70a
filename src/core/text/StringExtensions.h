#pragma once
#include "engine/text/Strings.h"
#include <optional>
#include <string>
#include <string_view>

// Helper functions for texts. Positions and lengths count characters, not bytes.
namespace Quovell::StringExtensions {

using engine::IsBlank;
// Returns true if the text contains no lower-case letter.
bool IsUpper(std::string_view text);
// Returns true if the text contains no upper-case letter.
bool IsLower(std::string_view text);
// Returns true if the text contains anything except letters, digits and `exceptions`.
bool HasSpecialChars(std::string_view text, std::string_view exceptions = {});

// "HelloWorld" becomes "hello_world", "ABCdef" becomes "ab_cdef", and "Level2Boss" becomes "level_2_boss".
std::string ToSnake(std::string_view text, bool snakeBeforeDigitGroup = true, bool snakeAfterDigitGroup = true);
// "ABCDefGhi" becomes "ABC Def Ghi".
std::string AddSpaces(std::string_view text);
std::string RemoveWhitespace(std::string_view text);
// Keeps only digits and `exceptions`. A text that is empty or all white space stays as it is.
std::string MakeNumeric(std::string_view text, std::string_view exceptions = {});
// Keeps only letters, digits and `exceptions`. A text that is empty or all white space stays as it is.
std::string MakeAlphanumeric(std::string_view text, std::string_view exceptions = {});
// If the text has more than `maxLength` characters, cuts off the rest and adds the suffix.
std::string Truncate(std::string_view text, std::size_t maxLength, std::string_view truncateSuffix = {});
std::string_view TrimEndString(std::string_view text, std::string_view ending);

// Returns 0 for a blank text, and nothing for a malformed one.
std::optional<float> ToFloatInvariant(std::string_view text);
// With the prefix "in ", 3 minutes and 7 seconds become "in 03:07". If either number is negative, a "-" follows the
// prefix, unless `addNegativeSign` is false.
std::string Format0PlaceholderTime(std::string_view prefix, int minutes, int seconds, bool addNegativeSign = true);
// Formats a number without its sign, and with leading zeros: 7 with three digits becomes "007".
std::string Get0PlaceholderFormat(int number, int digitCount);

std::optional<char32_t> TryGetCharacter(std::string_view text, int index);
inline bool IsIndexValid(std::string_view text, int index) { return TryGetCharacter(text, index).has_value(); }
// Returns whether `text` contains `characters` at `index`. Returns false for empty `characters`, unless `text` is empty
// too.
bool ContainsAt(std::string_view text, int index, std::string_view characters);
int GetIndentSize(std::string_view text);
// Returns 0 if the text is blank.
int GetLastNonWhiteSpaceIndex(std::string_view text);

// Returns nothing if `part` is empty or not found.
std::optional<std::string> TryRemoveFirstSubstring(std::string_view text, std::string_view part);
// Returns nothing if `part` is empty or not found.
std::optional<std::string> TryRemoveLastSubstring(std::string_view text, std::string_view part);
// Inserts `firstText` after the leading white space of `text`. Returns nothing if `text` or `firstText` is empty.
std::optional<std::string> TryInsertFirstText(std::string_view text, std::string_view firstText);
// Inserts `lastText` before the trailing white space of `text`. Returns nothing if `text` or `lastText` is empty.
std::optional<std::string> TryInsertLastText(std::string_view text, std::string_view lastText);

}

// Functions that append to a text if a condition is true.
namespace Quovell::StringBuilderExtensions {

using StringExtensions::ContainsAt;

inline void Append(std::string& buffer, bool condition, const auto& textOrCharacter) {
    if (condition) buffer += textOrCharacter;
}
inline void AppendLine(std::string& buffer, bool condition, std::string_view text = {}) {
    if (condition) buffer.append(text) += '\n';
}

}

namespace StringExtensions = Quovell::StringExtensions;
