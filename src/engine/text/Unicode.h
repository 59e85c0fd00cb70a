#pragma once
#include <cstddef>
#include <string>
#include <string_view>

// All text is UTF-8; invalid bytes are read as the replacement character. Changing the letter case works the same in
// every language, and keeps the number of characters.
namespace engine {

inline constexpr char32_t replacementCharacter = 0xFFFD;

// Returns the character at the position, which must lie inside the text, and moves the position to the next one.
char32_t NextCharacter(std::string_view text, std::size_t& position);
void AppendCharacter(std::string& text, char32_t character);

std::u32string ToUtf32(std::string_view text);
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u32string_view characters);
std::string ToUtf8(std::u16string_view units);
std::size_t Utf16Length(std::string_view text);
// Each character that is not ASCII becomes "?". Characters above U+FFFF become "??".
std::string ToAscii(std::string_view text);

bool IsLetter(char32_t character);
bool IsDigit(char32_t character);
bool IsLetterOrDigit(char32_t character);
bool IsUpper(char32_t character);
bool IsLower(char32_t character);
bool IsWhiteSpace(char32_t character);

char32_t ToUpper(char32_t character);
char32_t ToLower(char32_t character);
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);
// Capitalises each word that has small letters: "hello NEW wOrld" becomes "Hello NEW World".
std::string ToTitleCase(std::string_view text);

// Compares texts by their UTF-16 units, not by the alphabet of a language. Returns a negative number if `a` comes
// first, and 0 if the texts are equal.
int CompareText(std::string_view a, std::string_view b);
int CompareIgnoringCase(std::string_view a, std::string_view b);
inline bool EqualIgnoringCase(std::string_view a, std::string_view b) { return CompareIgnoringCase(a, b) == 0; }

// For std::map: keys that differ only in letter case are equal.
struct LessIgnoringCase {
    using is_transparent = void;
    bool operator()(std::string_view a, std::string_view b) const { return CompareIgnoringCase(a, b) < 0; }
};

}
