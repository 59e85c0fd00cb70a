#pragma once
#include <cstddef>
#include <string>
#include <string_view>

// Text is UTF-8 everywhere; invalid bytes read as the replacement character. Letter case maps one character to one
// character and is the same in every language: "i" always goes with "I".
namespace engine {

inline constexpr char32_t replacementCharacter = 0xFFFD;

// Reads the character at the position, which must lie inside the text, and moves the position behind it.
char32_t NextCharacter(std::string_view text, std::size_t& position);
void AppendCharacter(std::string& text, char32_t character);

std::u32string ToUtf32(std::string_view text);
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u32string_view characters);
std::string ToUtf8(std::u16string_view units);
std::size_t Utf16Length(std::string_view text);
// Each UTF-16 unit above 127 becomes "?".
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
// Every word gets a capital and the rest in lower case; words wholly in capitals stay.
std::string ToTitleCase(std::string_view text);

// By UTF-16 code unit: below, equal to or above 0.
int CompareText(std::string_view a, std::string_view b);
int CompareIgnoringCase(std::string_view a, std::string_view b);
inline bool EqualIgnoringCase(std::string_view a, std::string_view b) { return CompareIgnoringCase(a, b) == 0; }

// The order of a map whose keys are found without regard to case.
struct LessIgnoringCase {
    using is_transparent = void;
    bool operator()(std::string_view a, std::string_view b) const { return CompareIgnoringCase(a, b) < 0; }
};

}
