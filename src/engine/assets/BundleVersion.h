#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// The 128-bit hash that tells the versions of a bundle apart. Zero means that the version is not known.
struct BundleVersion {
    // From 32 hexadecimal digits; every other text gives zero.
    static BundleVersion Parse(std::string_view digits);
    std::string ToText() const; // in lower case
    bool IsKnown() const { return high || low; }
    bool operator==(const BundleVersion&) const = default;

    std::uint64_t high = 0, low = 0;
};

}
