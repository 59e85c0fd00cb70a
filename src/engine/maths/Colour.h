/*
 * Defines colours in two forms: floats for calculation and bytes for storage. The arithmetic works
 * on all four channels, alpha included, and does not limit the results. The range is enforced only
 * in the conversion to bytes, so intermediate colours may lie outside 0 to 1.
 */
#pragma once
#include "engine/maths/Scalar.h"
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A colour with channels from 0 to 1. The default is transparent black.
struct Colour {
    float r = 0, g = 0, b = 0, a = 0;

    constexpr Colour() = default;
    // Alpha defaults to 1 here, but a colour made without arguments has alpha 0.
    constexpr Colour(float red, float green, float blue, float alpha = 1) : r(red), g(green), b(blue), a(alpha) {}

    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Colour operator+(Colour other) const { return {r + other.r, g + other.g, b + other.b, a + other.a}; }
    constexpr Colour operator-(Colour other) const { return {r - other.r, g - other.g, b - other.b, a - other.a}; }
    constexpr Colour operator*(Colour other) const { return {r * other.r, g * other.g, b * other.b, a * other.a}; }
    // Scales alpha too. To change only the brightness, restore alpha with WithAlpha.
    constexpr Colour operator*(float factor) const { return {r * factor, g * factor, b * factor, a * factor}; }
    bool operator==(const Colour&) const = default;
};

namespace Colours {
inline constexpr Colour clear{0, 0, 0, 0}, black{0, 0, 0}, grey{0.5f, 0.5f, 0.5f}, white{1, 1, 1};
inline constexpr Colour red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1};
inline constexpr Colour yellow{1, 1, 0}, cyan{0, 1, 1}, magenta{1, 0, 1};
}

// A colour with one byte per channel, as in pictures and vertices.
struct Colour32 {
    std::uint8_t r = 0, g = 0, b = 0, a = 0;

    bool operator==(const Colour32&) const = default;
};

inline Colour32 ToColour32(Colour colour) {
    // RoundToInt limits the result to 0 to 255 and turns NaN into 0. For example, 0.5 gives 127.5,
    // which rounds to the even number 128.
    const auto byte = [](float channel) { return RoundToInt<std::uint8_t>(channel * 255); };
    return {byte(colour.r), byte(colour.g), byte(colour.b), byte(colour.a)};
}
// ToColour32 turns the result back into the same bytes.
constexpr Colour ToColour(Colour32 bytes) {
    return {bytes.r / 255.0f, bytes.g / 255.0f, bytes.b / 255.0f, bytes.a / 255.0f};
}

constexpr Colour LerpUnclamped(Colour from, Colour to, float factor) { return from + (to - from) * factor; }
constexpr Colour Lerp(Colour from, Colour to, float factor) { return LerpUnclamped(from, to, Clamp01(factor)); }

// Reads "#RRGGBB" or "#RRGGBBAA", in upper or lower case.
std::optional<Colour> ParseColour(std::string_view text);
// Returns the colour as "#RRGGBBAA".
std::string ToText(Colour colour);

}
