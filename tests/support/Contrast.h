#pragma once
#include "core/Engine.h"

// Returns the relative luminance, from 0 to 1, as the accessibility guidelines for the web (WCAG) define it.
inline float Luminance(Colour colour) {
    const auto linear = [](float part) {
        return part <= 0.04045f ? part / 12.92f : std::pow((part + 0.055f) / 1.055f, 2.4f);
    };
    return 0.2126f * linear(colour.r) + 0.7152f * linear(colour.g) + 0.0722f * linear(colour.b);
}

// Returns the WCAG contrast ratio of two colours, from 1 (none) to 21 (black on white).
inline float ContrastOf(Colour a, Colour b) {
    const auto [darker, lighter] = std::minmax({Luminance(a), Luminance(b)});
    return (lighter + 0.05f) / (darker + 0.05f);
}
