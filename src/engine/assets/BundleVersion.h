#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// A 128-bit hash that identifies a version of a bundle. Zero means that the version is not known.
struct BundleVersion {
    // Reads 32 hexadecimal digits. Returns zero for any other text.
    static BundleVersion Parse(std::string_view digits);
    std::string ToText() const; // 32 hexadecimal digits, in lower case
    bool IsKnown() const { return high || low; }
    bool operator==(const BundleVersion&) const = default;

    std::uint64_t high = 0, low = 0;
};

}
