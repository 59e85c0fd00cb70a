#pragma once
#include <cstdint>

// What a stretch of track must do without: a mask with the bit 1 << type for each type of gameplay template.
namespace ExcludedTemplates {

inline constexpr std::uint32_t gap = 0x2;       // templates with any gap
inline constexpr std::uint32_t elevation = 0x4; // ramps and high pieces
inline constexpr std::uint32_t corner = 0x8;
inline constexpr std::uint32_t trackGap = 0x10; // templates with a gap in all lanes

}
