#pragma once
#include "engine/text/Strings.h"
#include <optional>
#include <string>
#include <string_view>

// Helpers on texts. Positions and lengths count characters, not bytes.
namespace Quovell::StringExtensions {

using engine::IsBlank;
// Characters without case are ignored.
bool IsUpper(std::string_view text);
bool IsLower(std::string_view text);
// Whether it has anything but letters, digits and the exceptions.
bool HasSpecialChars(std::string_view text, std::string_view exceptions = {});

// "HelloWorld" as "hello_world", "ABCdef" as "ab_cdef", "Level2Boss" as "level_2_boss".
std::string ToSnake(std::string_view text, bool snakeBeforeDigitGroup = true, bool snakeAfterDigitGroup = true);
// "ABCDefGhi" as "ABC Def Ghi".
std::string AddSpaces(std::string_view text);
std::string RemoveWhitespace(std::string_view text);
// Only the digits, or letters and digits, and the exceptions. A blank text stays as it is.
std::string MakeNumeric(std::string_view text, std::string_view exceptions = {});
std::string MakeAlphanumeric(std::string_view text, std::string_view exceptions = {});
// The suffix comes on top of the length.
std::string Truncate(std::string_view text, std::size_t maxLength, std::string_view truncateSuffix = {});
std::string_view TrimEndString(std::string_view text, std::string_view ending);

// 0 for a blank text, none for a malformed one.
std::optional<float> ToFloatInvariant(std::string_view text);
// "03:07"
std::string Format0PlaceholderTime(std::string_view prefix, int minutes, int seconds, bool addNegativeSign = true);
// The magnitude, with zeros in front up to that many digits.
std::string Get0PlaceholderFormat(int number, int digitCount);

std::optional<char32_t> TryGetCharacter(std::string_view text, int index);
inline bool IsIndexValid(std::string_view text, int index) { return TryGetCharacter(text, index).has_value(); }
// No characters at all are found only in an empty text.
bool ContainsAt(std::string_view text, int index, std::string_view characters);
int GetIndentSize(std::string_view text);
// 0 if there is none.
int GetLastNonWhiteSpaceIndex(std::string_view text);

// None if either text is empty or, when removing, the part is not found. Inserting keeps the white space outside.
std::optional<std::string> TryRemoveFirstSubstring(std::string_view text, std::string_view part);
std::optional<std::string> TryRemoveLastSubstring(std::string_view text, std::string_view part);
std::optional<std::string> TryInsertFirstText(std::string_view text, std::string_view firstText);
std::optional<std::string> TryInsertLastText(std::string_view text, std::string_view lastText);

}

// Appending under a condition.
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
