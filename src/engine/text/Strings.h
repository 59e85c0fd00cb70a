#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Cutting and searching texts. To join them there is fmt::join.
namespace engine {

// Without the white space at both ends.
std::string_view Trimmed(std::string_view text);
inline bool IsBlank(std::string_view text) { return Trimmed(text).empty(); }

enum class EmptyParts { Keep, Drop };
std::vector<std::string> Split(std::string_view text, std::string_view separator, EmptyParts empty = EmptyParts::Keep);
inline std::vector<std::string> Split(std::string_view text, char separator, EmptyParts empty = EmptyParts::Keep) {
    return Split(text, {&separator, 1}, empty);
}
// A line ends with a line feed, a carriage return or both; the last one needs no end.
std::vector<std::string> SplitLines(std::string_view text);
std::string_view WithoutByteOrderMark(std::string_view text);

std::string ReplaceAll(std::string_view text, std::string_view what, std::string_view with);
// A "*" in the pattern stands for any run of characters, an empty one too.
bool MatchesWildcards(std::string_view text, std::string_view pattern);

// The same in every run and on every machine, so it may name files.
constexpr std::uint32_t StableHash(std::string_view text) {
    std::uint32_t hash = 2166136261u;
    for (const char byte : text) hash = (hash ^ std::uint8_t(byte)) * 16777619u;
    return hash;
}

// Random, in lower case, in groups of 8-4-4-4-12. It takes nothing from the game's sources of chance.
std::string NewGuid();

}
