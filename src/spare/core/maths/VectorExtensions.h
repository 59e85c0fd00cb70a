#pragma once
#include "core/maths/MathUtilities.h"

namespace Quovell {

using Vector2Int = glm::ivec2;

namespace Vector2Extensions {

inline Vector2Int CeilToInt(Vector2 v) { return {engine::CeilToInt(v.x), engine::CeilToInt(v.y)}; }
inline Vector2Int RoundToInt(Vector2 v) { return {engine::RoundToInt(v.x), engine::RoundToInt(v.y)}; }
// Rounds towards zero: -1.5 becomes -1.
inline Vector2Int FloorToInt(Vector2 v) { return {TruncateToInt(v.x), TruncateToInt(v.y)}; }
inline Vector3 ToXZ(Vector2 v) { return {v.x, 0, v.y}; }
inline Vector2 Divide(Vector2 a, Vector2 b) { return a / b; }
inline Vector2 Min(Vector2 a, Vector2 b) { return glm::min(a, b); }
inline Vector2 Max(Vector2 a, Vector2 b) { return glm::max(a, b); }
inline Vector2 Abs(Vector2 v) { return glm::abs(v); }
inline Vector2 FlipX(Vector2 v) { return {-v.x, v.y}; }
inline Vector2 FlipY(Vector2 v) { return {v.x, -v.y}; }
inline bool IsValid(Vector2 v) { return std::isfinite(v.x) && std::isfinite(v.y); }

}

namespace Vector2IntExtensions {

inline int MaxComponent(Vector2Int v) { return std::max(v.x, v.y); }

}

namespace Vector3Extensions {

inline Vector2 xy(Vector3 v) { return {v.x, v.y}; }
inline Vector2 xz(Vector3 v) { return {v.x, v.z}; }
inline Vector2 yz(Vector3 v) { return {v.y, v.z}; }
inline Vector2 yx(Vector3 v) { return {v.y, v.x}; }
inline Vector2 zx(Vector3 v) { return {v.z, v.x}; }
inline Vector2 zy(Vector3 v) { return {v.z, v.y}; }
inline Vector3 XZ(Vector3 v) { return {v.x, 0, v.z}; }

using engine::LerpUnclamped;
inline Vector3 Divide(Vector3 a, Vector3 b) { return a / b; }
inline Vector3 Min(Vector3 a, Vector3 b) { return glm::min(a, b); }
inline Vector3 Max(Vector3 a, Vector3 b) { return glm::max(a, b); }
inline Vector3 Abs(Vector3 v) { return glm::abs(v); }
inline bool IsValid(Vector3 v) { return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z); }
inline bool WithinTolerance(Vector3 a, Vector3 b, float tolerance = MathUtilities::zeroTolerance) {
    return SquaredLength(a - b) < tolerance * tolerance;
}
Vector3 ClampToZero(Vector3 v, float tolerance = MathUtilities::zeroTolerance);
Vector3 ClampToInt(Vector3 v, float tolerance = MathUtilities::zeroTolerance);

// Interpolates between the results of `from` and `to`. If the factor is 0 or 1, calls only one of the two functions.
Vector3 SlerpClamped(const std::function<Vector3()>& from, const std::function<Vector3()>& to, float factor);
// Moves each axis separately, by its own amount.
Vector3 MoveTowards(Vector3 from, Vector3 to, Vector3 amount);
// Smooths each axis separately. Skips an axis that has already reached its target, and keeps the velocity of this axis.
Vector3 SmoothDampIndependentAxis(Vector3 current, Vector3 target, Vector3& velocity, Vector3 smoothTime,
                                  float frameTime = Clock::FrameTime());
// Smooths angles in degrees, each axis separately.
Vector3 SmoothDampAngleIndependentAxis(Vector3 current, Vector3 target, Vector3& velocity, Vector3 smoothTime,
                                       float frameTime = Clock::FrameTime());

inline Vector3 ExtractTranslationFromMatrix(const Matrix& matrix) { return matrix[3]; }
Vector3 ExtractScale(const Matrix& matrix);
// Returns the scale along each axis. If the matrix contains a reflection, x is negative.
Vector3 ExtractScaleNegativeX(const Matrix& matrix);

inline float SignOfAngle(Vector3 reference, Vector3 other, Vector3 normal) {
    return Sign(Dot(Cross(reference, other), normal));
}
inline float SignedVectorAngle(Vector3 reference, Vector3 other, Vector3 normal) {
    return Angle(reference, other) * SignOfAngle(reference, other, normal);
}
// Projects `point` onto the line from `a` to `b`. Returns nothing if the projection lies beyond `a` or `b`. Pass
// `lineLength` only if it is already known.
std::optional<Vector3> ProjectPointOnLine(Vector3 a, Vector3 b, Vector3 point, float lineLength = 0);
// Returns a point on a horizontal circle at the height `fixedY`. The angle is measured from the x axis towards the z
// axis.
Vector3 PointOnCircleWithFixedY(Vector3 centre, float radians, float distance, float fixedY);
// Returns a point on a horizontal circle at the height `fixedY`. The angle is measured from the z axis towards the x
// axis.
Vector3 PointOnCircleWithFixedYLHS(Vector3 centre, float radians, float distance, float fixedY);

// Returns a text such as "(1.00, 2.50, -3.00)".
std::string ToDebugString(Vector3 v, int decimals = 2);
std::optional<Vector3> TryParse(std::string_view text);

}

namespace QuaternionExtensions {

Quaternion ExtractRotationFromMatrix(const Matrix& matrix);
// Returns the angle of the turn from `from` to `to`, in degrees. The angle is negative if the turn's own axis points
// away from `axis`.
float SignedAngle(Quaternion from, Quaternion to, Vector3 axis);
inline bool IsValid(Quaternion q) { return Vector3Extensions::IsValid({q.x, q.y, q.z}) && std::isfinite(q.w); }

// Returns a text of the form "(x, y, z, w)".
std::string ToDebugString(Quaternion q, int decimals = 2);
std::optional<Quaternion> TryParse(std::string_view text);

}

}

namespace Vector3Extensions = Quovell::Vector3Extensions;
