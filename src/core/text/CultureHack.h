#pragma once
#include <string>

// The game writes and reads numbers and dates in US English on every device. The device's own culture is noted at the
// start, for the few places that speak to the player in it.
namespace CultureHack {

struct CultureInfo {
    std::string language; // "French"
    std::string country;  // "ca"; may be empty
};

const CultureInfo& OriginalCultureInfo();

}
