/*
 * Converts, classifies and compares Unicode text with the help of ICU. NextCharacter() decodes one
 * character and AppendCharacter() encodes one; the functions for whole UTF-8 texts are built on
 * these two, so they all treat invalid input alike. Changing case and comparing take a function
 * for single characters as a parameter, which lets the variants share one loop. Nothing here keeps
 * state between calls.
 */
#include "engine/text/Unicode.h"
#include <algorithm>
#include <unicode/uchar.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

namespace engine {

namespace {

// ToUpper() and ToLower() leave these two Turkish letters unchanged. Unicode would turn them into a plain "i" or "I".
constexpr char32_t dottedCapitalI = 0x130, dotlessSmallI = 0x131;

// Lets CompareText() use the same loop as CompareIgnoringCase().
char32_t Unchanged(char32_t character) { return character; }

std::string Mapped(std::string_view text, char32_t (*map)(char32_t)) {
    std::string result;
    result.reserve(text.size());
    // The result may need more bytes than were reserved, because a letter's other case can have a
    // longer encoding.
    for (std::size_t at = 0; at < text.size();) AppendCharacter(result, map(NextCharacter(text, at)));
    return result;
}

// Returns a number that sorts characters by their UTF-16 units. Characters above U+FFFF begin with a unit from 0xD800
// to 0xDBFF, so they come before U+E000.
int RankByUnits(char32_t character) {
    // For example, U+FF21 gets 0x11FF21 and so sorts after U+1F600, whose first unit is 0xD83D.
    // The highest rank, 0x11FFFF, still fits into an int.
    return character >= 0xE000 && character <= 0xFFFF ? character + 0x110000 : character;
}

int CompareMapped(std::string_view a, std::string_view b, char32_t (*map)(char32_t)) {
    std::size_t inA = 0, inB = 0;
    while (inA < a.size() && inB < b.size()) {
        const int difference = RankByUnits(map(NextCharacter(a, inA))) - RankByUnits(map(NextCharacter(b, inB)));
        if (difference != 0) return difference;
    }
    // At least one text has ended here. The one with characters left sorts last, so "ab" comes
    // before "abc"; if both have ended, the result is 0.
    return (inA < a.size()) - (inB < b.size());
}

// Apostrophes, combining marks and digits belong to the word, so "don't" becomes "Don't" and not
// "Don'T".
bool ContinuesWord(char32_t character) {
    return character == '\'' || character == U'’' ||
           (U_GET_GC_MASK(character) & (U_GC_L_MASK | U_GC_M_MASK | U_GC_N_MASK));
}

}

char32_t NextCharacter(std::string_view text, std::size_t& position) {
    const auto* bytes = reinterpret_cast<const std::uint8_t*>(text.data());
    UChar32 character = 0;
    // Moves the position by at least one byte even when the bytes are invalid, so the loops that
    // call this function always end.
    U8_NEXT_OR_FFFD(bytes, position, text.size(), character);
    return character;
}

void AppendCharacter(std::string& text, char32_t character) {
    // U8_APPEND_UNSAFE checks nothing, so values that have no valid UTF-8 form must be replaced
    // first.
    if (character > 0x10FFFF || U_IS_SURROGATE(character)) character = replacementCharacter;
    char bytes[U8_MAX_LENGTH];
    std::size_t length = 0;
    U8_APPEND_UNSAFE(bytes, length, character);
    text.append(bytes, length);
}

std::u32string ToUtf32(std::string_view text) {
    std::u32string characters;
    for (std::size_t at = 0; at < text.size();) characters += NextCharacter(text, at);
    return characters;
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    for (std::size_t at = 0; at < text.size();) {
        const char32_t character = NextCharacter(text, at);
        if (U_IS_BMP(character)) units += char16_t(character);
        else units += {U16_LEAD(character), U16_TRAIL(character)};
    }
    return units;
}

std::string ToUtf8(std::u32string_view characters) {
    std::string text;
    for (const char32_t character : characters) AppendCharacter(text, character);
    return text;
}

std::string ToUtf8(std::u16string_view units) {
    std::string text;
    for (std::size_t at = 0; at < units.size();) {
        char32_t character = 0;
        // An unpaired surrogate comes out unchanged, and AppendCharacter() then writes the
        // replacement character for it.
        U16_NEXT(units, at, units.size(), character);
        AppendCharacter(text, character);
    }
    return text;
}

std::size_t Utf16Length(std::string_view text) {
    std::size_t length = 0;
    for (std::size_t at = 0; at < text.size();) length += U_IS_BMP(NextCharacter(text, at)) ? 1 : 2;
    return length;
}

std::string ToAscii(std::string_view text) {
    std::string ascii;
    for (const char16_t unit : ToUtf16(text)) ascii += unit > 127 ? '?' : char(unit);
    return ascii;
}

bool IsLetter(char32_t character) { return u_isalpha(character); }
// True for the decimal digits of every script, not just 0 to 9, so don't compute a digit's value
// by subtracting '0'.
bool IsDigit(char32_t character) { return u_isdigit(character); }
bool IsLetterOrDigit(char32_t character) { return u_isalnum(character); }
bool IsUpper(char32_t character) { return u_isupper(character); }
bool IsLower(char32_t character) { return u_islower(character); }
// Includes the no-break space, so Trimmed() removes that too.
bool IsWhiteSpace(char32_t character) { return u_isUWhiteSpace(character); }

// ICU's mapping of single characters gives exactly one character back: "ß" stays "ß" and doesn't
// become "SS".
char32_t ToUpper(char32_t character) { return character == dotlessSmallI ? character : u_toupper(character); }
char32_t ToLower(char32_t character) { return character == dottedCapitalI ? character : u_tolower(character); }
std::string ToUpper(std::string_view text) { return Mapped(text, ToUpper); }
std::string ToLower(std::string_view text) { return Mapped(text, ToLower); }

std::string ToTitleCase(std::string_view text) {
    std::u32string characters = ToUtf32(text);
    const auto end = characters.end();
    for (auto word = std::find_if(characters.begin(), end, IsLetter); word != end;) {
        const auto wordEnd = std::find_if_not(word, end, ContinuesWord);
        // A word without small letters is left alone, which keeps abbreviations in capitals.
        if (std::any_of(word, wordEnd, IsLower)) {
            if (*word != dotlessSmallI) *word = u_totitle(*word);
            // The lambda selects the ToLower() for single characters, because the bare name is
            // overloaded.
            std::transform(word + 1, wordEnd, word + 1, [](char32_t character) { return ToLower(character); });
        }
        word = std::find_if(wordEnd, end, IsLetter);
    }
    return ToUtf8(characters);
}

int CompareText(std::string_view a, std::string_view b) { return CompareMapped(a, b, Unchanged); }
// Compares capitals, which matters for the signs between "Z" and "a": "a" counts as "A" and comes
// before "_", while CompareText() puts it after.
int CompareIgnoringCase(std::string_view a, std::string_view b) { return CompareMapped(a, b, ToUpper); }

}
