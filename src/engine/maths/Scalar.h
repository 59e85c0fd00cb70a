#pragma once
#include <algorithm>
#include <cmath>
#include <concepts>
#include <limits>
#include <type_traits>

// Mathematical functions for scalars. Don't change floats to doubles here: results would change slightly, and some
// would then be rounded to other whole numbers.
namespace engine {

inline constexpr float pi = 3.14159274f;
inline constexpr float degreesToRadians = 0.0174532924f;
inline constexpr float radiansToDegrees = 57.29578f;
inline constexpr float smallestFloat = std::numeric_limits<float>::denorm_min();
inline constexpr float largestFloat = std::numeric_limits<float>::max();
inline constexpr float infinity = std::numeric_limits<float>::infinity();

// Like std::clamp, but also allows `low` to be greater than `high`. Then values below `low` give `low`, and all others
// `high`.
template <class T> constexpr T Clamp(T value, std::type_identity_t<T> low, std::type_identity_t<T> high) {
    return value < low ? low : value > high ? high : value;
}
constexpr float Clamp01(float value) { return value > 0 ? std::min(value, 1.0f) : 0; } // returns 0 for NaN
constexpr float Sign(float value) { return value >= 0 ? 1.0f : -1.0f; }
bool AboutEqual(float a, float b);

constexpr float LerpUnclamped(float from, float to, float factor) { return from + (to - from) * factor; }
constexpr float Lerp(float from, float to, float factor) { return LerpUnclamped(from, to, Clamp01(factor)); }
// The reverse of Lerp: InverseLerp(10, 20, 15) is 0.5. The result is limited to the range from 0 to 1. It is 0 if
// `from` equals `to`.
constexpr float InverseLerp(float from, float to, float value) {
    return from == to ? 0 : Clamp01((value - from) / (to - from));
}
constexpr float SmoothStep(float from, float to, float factor) {
    const float p = Clamp01(factor);
    const float eased = 3 * p * p - 2 * p * p * p;
    return to * eased + from * (1 - eased);
}
float MoveTowards(float current, float target, float maxStep);
// Follows the target like a damped spring that never overshoots. The caller keeps the velocity between frames.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float frameTime);

// Wraps the value into the range from 0 to length. Repeat(-1, 5) is 4.
float Repeat(float value, float length);
// Returns a value that runs from 0 to length and back as `value` grows.
float PingPong(float value, float length);
// Returns the shorter turn from one angle to the other, from -180 to 180 degrees.
float DeltaAngle(float from, float to);

// Drops the fraction. Values that T can't hold give its lowest or highest number. NaN gives 0.
template <std::integral T = int> constexpr T TruncateToInt(double value) {
    using Limits = std::numeric_limits<T>;
    if (value >= double(Limits::max())) return Limits::max();
    if (value <= double(Limits::min())) return Limits::min();
    return value == value ? T(value) : 0;
}
// Rounds to the nearest whole number. Halves become the nearest even number: 2.5 becomes 2, and 3.5 becomes 4.
template <std::floating_point T> T Round(T value) { return std::rint(value); }
template <std::integral T = int> T RoundToInt(double value) { return TruncateToInt<T>(Round(value)); }
template <std::integral T = int> T FloorToInt(double value) { return TruncateToInt<T>(std::floor(value)); }
template <std::integral T = int> T CeilToInt(double value) { return TruncateToInt<T>(std::ceil(value)); }

template <std::integral T> constexpr T WrappingAdd(T a, std::type_identity_t<T> b) {
    return T(static_cast<unsigned long long>(a) + static_cast<unsigned long long>(b));
}
template <std::integral T> constexpr T WrappingMultiply(T a, std::type_identity_t<T> b) {
    return T(static_cast<unsigned long long>(a) * static_cast<unsigned long long>(b));
}

}
