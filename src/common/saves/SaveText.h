#pragma once
#include "common/saves/PropertyList.h"

// The text format of a save, in its file and on the server: a version, the number of properties, the name and value of
// each property, and a checksum.
namespace SaveText {

struct Contents {
    PropertyList properties;
    bool fitsItsCount = true; // false if the number of properties differs from the number stated in the save
    bool fitsItsChecksum = true;
};

inline constexpr std::size_t largestSize = 4 << 20; // in bytes; a hundred times the save of a long-played game

Result<Contents> Parse(std::string_view text);
// Unlike Parse, fails if the text is incomplete, because an incomplete save must never replace the player's progress.
Result<PropertyList> ParseWhole(std::string_view text);
// Replaces the content of `text`, but reuses its memory.
void Write(const PropertyList& properties, std::string& text);

}
