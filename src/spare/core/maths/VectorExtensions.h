#pragma once
#include "core/maths/MathUtilities.h"

namespace Quovell {

using Vector2Int = glm::ivec2;

namespace Vector2Extensions {

inline Vector2Int CeilToInt(Vector2 v) { return {engine::CeilToInt(v.x), engine::CeilToInt(v.y)}; }
inline Vector2Int RoundToInt(Vector2 v) { return {engine::RoundToInt(v.x), engine::RoundToInt(v.y)}; }
// Towards zero: -1.5 gives -1.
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

// Works out only the ends that it needs.
Vector3 SlerpClamped(const std::function<Vector3()>& from, const std::function<Vector3()>& to, float factor);
// These three treat each axis by itself. One that is at its target keeps its velocity.
Vector3 MoveTowards(Vector3 from, Vector3 to, Vector3 amount);
Vector3 SmoothDampIndependentAxis(Vector3 current, Vector3 target, Vector3& velocity, Vector3 smoothTime,
                                  float frameTime = Clock::FrameTime());
Vector3 SmoothDampAngleIndependentAxis(Vector3 current, Vector3 target, Vector3& velocity, Vector3 smoothTime,
                                       float frameTime = Clock::FrameTime());

inline Vector3 ExtractTranslationFromMatrix(const Matrix& matrix) { return matrix[3]; }
Vector3 ExtractScale(const Matrix& matrix);
// With a negative x for a matrix that mirrors.
Vector3 ExtractScaleNegativeX(const Matrix& matrix);

inline float SignOfAngle(Vector3 reference, Vector3 other, Vector3 normal) {
    return Sign(Dot(Cross(reference, other), normal));
}
inline float SignedVectorAngle(Vector3 reference, Vector3 other, Vector3 normal) {
    return Angle(reference, other) * SignOfAngle(reference, other, normal);
}
// None beyond the ends of the line, and for a line without length. A caller that knows the length may give it.
std::optional<Vector3> ProjectPointOnLine(Vector3 a, Vector3 b, Vector3 point, float lineLength = 0);
// From the x axis towards z; the left-handed form from z towards x.
Vector3 PointOnCircleWithFixedY(Vector3 centre, float radians, float distance, float fixedY);
Vector3 PointOnCircleWithFixedYLHS(Vector3 centre, float radians, float distance, float fixedY);

// "(1.00, 2.50, -3.00)"
std::string ToDebugString(Vector3 v, int decimals = 2);
std::optional<Vector3> TryParse(std::string_view text);

}

namespace QuaternionExtensions {

Quaternion ExtractRotationFromMatrix(const Matrix& matrix);
// The turn from one to the other: negative when it goes against the axis.
float SignedAngle(Quaternion from, Quaternion to, Vector3 axis);
inline bool IsValid(Quaternion q) { return Vector3Extensions::IsValid({q.x, q.y, q.z}) && std::isfinite(q.w); }

// "(x, y, z, w)"
std::string ToDebugString(Quaternion q, int decimals = 2);
std::optional<Quaternion> TryParse(std::string_view text);

}

}

namespace Vector3Extensions = Quovell::Vector3Extensions;
