#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Functions to trim, split and search strings. To join strings, use fmt::join.
namespace engine {

std::string_view Trimmed(std::string_view text);
inline bool IsBlank(std::string_view text) { return Trimmed(text).empty(); }

enum class EmptyParts { Keep, Drop };
std::vector<std::string> Split(std::string_view text, std::string_view separator, EmptyParts empty = EmptyParts::Keep);
inline std::vector<std::string> Split(std::string_view text, char separator, EmptyParts empty = EmptyParts::Keep) {
    return Split(text, {&separator, 1}, empty);
}
// Splits at line ends: LF, CR or CR LF. A line end at the end of the text adds no empty line.
std::vector<std::string> SplitLines(std::string_view text);
std::string_view WithoutByteOrderMark(std::string_view text);

std::string ReplaceAll(std::string_view text, std::string_view what, std::string_view with);
// A "*" in the pattern matches any number of characters, including none.
bool MatchesWildcards(std::string_view text, std::string_view pattern);

// Returns the same hash in every run and on every machine, so file names may contain it.
constexpr std::uint32_t StableHash(std::string_view text) {
    std::uint32_t hash = 2166136261u;
    for (const char byte : text) hash = (hash ^ std::uint8_t(byte)) * 16777619u;
    return hash;
}

// Returns a random identifier such as "3c1e9a40-7b2d-4f6e-9a58-21d0c7b3e614". It is not made with the game's random
// generators, because their sequences must stay repeatable.
std::string NewGuid();

}
