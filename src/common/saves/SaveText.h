#pragma once
#include "common/saves/PropertyList.h"

// A save as the file and the server keep it. Line by line: the version "-3", the number of properties, the name and the
// value of each, and a checksum, which is written but never held against a save.
namespace SaveText {

struct Contents {
    PropertyList properties;
    bool isCutShort = false;  // it has fewer properties than it says
    bool fitsItsCount = true; // else lines were missing or left over
};

Result<Contents> Parse(std::string_view text);
// In the place of what `text` holds, whose memory it keeps.
void Write(const PropertyList& properties, std::string& text);

}
