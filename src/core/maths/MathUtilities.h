#pragma once
#include "core/Engine.h"

// Tolerances, rounding and some geometry. Angles are in degrees.
namespace Quovell::MathUtilities {

inline constexpr float zeroTolerance = 0.0001f;
inline constexpr float degreesInCircle = 360, degreesInSemiCircle = 180;
inline constexpr float radiansInCircle = 2 * pi, radiansInSemiCircle = pi;

// Returns false if the difference is exactly the tolerance.
inline bool WithinTolerance(double value, double target, double tolerance = zeroTolerance) {
    return target - tolerance < value && value < target + tolerance;
}
// `min` and `max` belong to the range, and may be swapped.
template <std::floating_point T> bool WithinRangeWithTolerance(T value, T min, T max, T tolerance = zeroTolerance) {
    return std::min(min, max) - tolerance <= value && value <= std::max(min, max) + tolerance;
}
template <std::floating_point T> bool WithinRange(T value, T min, T max) {
    return WithinRangeWithTolerance(value, min, max, T(0));
}

inline float ClampToZero(float value, float tolerance = zeroTolerance) {
    return std::abs(value) < tolerance ? 0 : value;
}
// Rounds the value if a whole number is nearer than `tolerance`, otherwise returns it unchanged. Never rounds to a
// negative number.
float ClampToInt(float value, float tolerance = zeroTolerance);
// Returns true if the value has changed.
template <class T> bool TryClamp(T& value, std::type_identity_t<T> min, std::type_identity_t<T> max) {
    const bool outside = value < min || value > max;
    value = Clamp(value, min, max);
    return outside;
}

// Returns the same angle in the range from -180 (exclusive) to 180 (inclusive).
inline float ShortestAngle(float angle) { return DeltaAngle(0, angle); }
inline float NormalisedToPercent(float value) { return value * 100; }
inline float PercentToNormalised(float value) { return value * 0.01f; }

inline int RoundToMultipleOf(float number, int multiple) {
    return WrappingMultiply(multiple, RoundToInt(number / multiple));
}
inline float RoundToMultipleOf(float number, float multiple) { return multiple * Round(number / multiple); }
inline int FloorToMultipleOf(float number, int multiple) {
    return WrappingMultiply(multiple, FloorToInt(number / multiple));
}
inline float FloorToMultipleOf(float number, float multiple) { return multiple * std::floor(number / multiple); }

// Calculates with floats. The result is rounded if T is an integer.
template <class T> T Lerp(T from, T to, float factor) {
    const float value = engine::Lerp(float(from), float(to), factor);
    if constexpr (std::integral<T>) return RoundToInt<T>(value);
    else return value;
}

// Returns a, b and c of the parabola ax² + bx + c through three points.
Vector3 QuadraticFromPoints(float x0, float y0, float x1, float y1, float x2, float y2);
inline float QuadraticEvaluate(float x, Vector3 coefficients) {
    return coefficients.x * x * x + coefficients.y * x + coefficients.z;
}

// `direction` must have length 1.
inline Vector3 GetClosestPointOnLine(Vector3 origin, Vector3 direction, Vector3 point) {
    return origin + direction * Dot(direction, point - origin);
}
// Returns the point where the ray from the centre through `point` crosses the ellipse. This is only approximately the
// closest point.
Vector2 ClosestPointOnEllipse(Vector2 point, float radiusX, float radiusY);
Vector3 CalculateTorusPosition(float circleAngle, float tubeAngle, float tubeRadius, Vector3 segmentRadius);

}

namespace Quovell::NumericExtensions {

inline int CompareTo(float value, float other, float tolerance) {
    return std::abs(value - other) <= tolerance ? 0 : value > other ? 1 : -1;
}
inline bool IsValid(float value) { return std::isfinite(value); }

}

namespace MathUtilities = Quovell::MathUtilities;
