#pragma once
#include "core/Engine.h"

// Both as the accessibility guidelines for the web (WCAG) define them: the first is from 0 to 1, the second from 1
// to 21.

inline float Luminance(Colour colour) {
    const auto linear = [](float part) {
        return part <= 0.04045f ? part / 12.92f : std::pow((part + 0.055f) / 1.055f, 2.4f);
    };
    return 0.2126f * linear(colour.r) + 0.7152f * linear(colour.g) + 0.0722f * linear(colour.b);
}

inline float ContrastOf(Colour a, Colour b) {
    const auto [darker, lighter] = std::minmax({Luminance(a), Luminance(b)});
    return (lighter + 0.05f) / (darker + 0.05f);
}
