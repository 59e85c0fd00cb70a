#pragma once
#include <string>

// The game uses US English for numbers and dates on every device. The device's own culture is stored at start-up, for
// the few places that need it.
namespace CultureHack {

struct CultureInfo {
    std::string language; // English name, such as "French"
    std::string country;  // two-letter code, such as "ca"; may be empty
};

const CultureInfo& OriginalCultureInfo();

}
