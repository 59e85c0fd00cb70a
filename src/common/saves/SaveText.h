#pragma once
#include "common/saves/PropertyList.h"

// A save as the file and the server keep it. Line by line: the version "-3", the number of properties, the name and the
// value of each, and a checksum, which alone never keeps a save from loading.
namespace SaveText {

struct Contents {
    PropertyList properties;
    bool fitsItsCount = true; // else lines were missing or left over
    bool fitsItsChecksum = true;
};

inline constexpr std::size_t largestSize = 4 << 20; // a hundred times that of a long-played game

Result<Contents> Parse(std::string_view text);
// For all but the file itself: half a save must not take the place of a whole one.
Result<PropertyList> ParseWhole(std::string_view text);
// In the place of what `text` holds, whose memory it keeps.
void Write(const PropertyList& properties, std::string& text);

}
