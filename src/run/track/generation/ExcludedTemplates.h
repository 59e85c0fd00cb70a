#pragma once
#include <cstdint>

// Types of gameplay templates that a part of the track must not use, as a bit mask. The bit of each type is 1 << type.
namespace ExcludedTemplates {

inline constexpr std::uint32_t gap = 0x2;       // forbids templates with a gap in any lane
inline constexpr std::uint32_t elevation = 0x4; // forbids ramps and raised track pieces
inline constexpr std::uint32_t corner = 0x8;
inline constexpr std::uint32_t trackGap = 0x10; // forbids templates with a gap across all lanes

}
