#pragma once
#include "engine/maths/Scalar.h"
#include "engine/maths/Vector.h"

// Vectors, rotations and matrices by the game's rules, which differ from GLM's where these would give NaN.
// Angles are degrees.
namespace engine {

inline float Dot(Vector2 a, Vector2 b) { return glm::dot(a, b); }
inline float Dot(Vector3 a, Vector3 b) { return glm::dot(a, b); }
inline Vector3 Cross(Vector3 a, Vector3 b) { return glm::cross(a, b); }
inline float SquaredLength(Vector2 vector) { return Dot(vector, vector); }
inline float SquaredLength(Vector3 vector) { return Dot(vector, vector); }
inline float Length(Vector2 vector) { return std::sqrt(SquaredLength(vector)); }
inline float Length(Vector3 vector) { return std::sqrt(SquaredLength(vector)); }
inline float Distance(Vector2 a, Vector2 b) { return Length(a - b); }
inline float Distance(Vector3 a, Vector3 b) { return Length(a - b); }

// Up to this length a vector has no direction.
inline constexpr float negligibleLength = 0.00001f;
inline bool IsZero(Vector2 vector) { return SquaredLength(vector) < negligibleLength * negligibleLength; }
inline bool IsZero(Vector3 vector) { return SquaredLength(vector) < negligibleLength * negligibleLength; }
inline bool AboutEqual(Vector2 a, Vector2 b) { return IsZero(a - b); }
inline bool AboutEqual(Vector3 a, Vector3 b) { return IsZero(a - b); }

// Zero for a vector without a direction.
inline Vector3 Normalised(Vector3 vector) {
    const float length = Length(vector);
    return length > negligibleLength ? vector / length : Vector3();
}
inline Vector2 Normalised(Vector2 vector) { return Normalised(Vector3(vector, 0)); }
Vector3 ClampLength(Vector3 vector, float maxLength);
// The part of the vector along the direction, and the part across it.
Vector3 Project(Vector3 vector, Vector3 direction);
inline Vector3 ProjectOnPlane(Vector3 vector, Vector3 normal) { return vector - Project(vector, normal); }

// 0 to 180; 0 when one has no length.
float Angle(Vector3 from, Vector3 to);
inline float Angle(Vector2 from, Vector2 to) { return Angle(Vector3(from, 0), Vector3(to, 0)); }
// Negative when the turn goes against the axis.
float SignedAngle(Vector3 from, Vector3 to, Vector3 axis);

inline Vector2 LerpUnclamped(Vector2 from, Vector2 to, float factor) { return from + (to - from) * factor; }
inline Vector3 LerpUnclamped(Vector3 from, Vector3 to, float factor) { return from + (to - from) * factor; }
inline Vector4 LerpUnclamped(Vector4 from, Vector4 to, float factor) { return from + (to - from) * factor; }
inline Vector2 Lerp(Vector2 from, Vector2 to, float factor) { return LerpUnclamped(from, to, Clamp01(factor)); }
inline Vector3 Lerp(Vector3 from, Vector3 to, float factor) { return LerpUnclamped(from, to, Clamp01(factor)); }
inline Vector4 Lerp(Vector4 from, Vector4 to, float factor) { return LerpUnclamped(from, to, Clamp01(factor)); }
// The direction turns evenly while the length changes evenly.
Vector3 SlerpUnclamped(Vector3 from, Vector3 to, float factor);
inline Vector3 Slerp(Vector3 from, Vector3 to, float factor) { return SlerpUnclamped(from, to, Clamp01(factor)); }
Vector3 MoveTowards(Vector3 current, Vector3 target, float maxStep);
Vector2 SmoothDamp(Vector2 current, Vector2 target, Vector2& velocity, float smoothTime, float frameTime);
Vector3 SmoothDamp(Vector3 current, Vector3 target, Vector3& velocity, float smoothTime, float frameTime);

// Rotations: `rotation * vector` turns the vector, `a * b` applies b first. One of four zeros turns nothing, and no
// function here makes NaN of it.
inline constexpr Quaternion noRotation{1, 0, 0, 0};
inline constexpr Quaternion zeroRotation{0, 0, 0, 0};

inline float Dot(Quaternion a, Quaternion b) { return glm::dot(a, b); }
inline Quaternion Inverse(Quaternion rotation) { return glm::conjugate(rotation); }
// The identity for four zeros.
Quaternion Normalised(Quaternion rotation);
bool AboutEqual(Quaternion a, Quaternion b);
float Angle(Quaternion a, Quaternion b);

// Turns about z, then x, then y.
Quaternion FromEuler(Vector3 degrees);
inline Quaternion FromEuler(float x, float y, float z) { return FromEuler({x, y, z}); }
// Each from 0 up to 360.
Vector3 ToEuler(Quaternion rotation);

struct AxisAngle {
    Vector3 axis = Direction::right;
    float degrees = 0;
};
// The identity for an axis of zero.
Quaternion FromAxisAngle(Vector3 axis, float degrees);
AxisAngle ToAxisAngle(Quaternion rotation);

// The shortest turn from one direction to the other.
Quaternion FromToRotation(Vector3 from, Vector3 to);
// The identity for a forward of zero.
Quaternion LookRotation(Vector3 forward, Vector3 up = Direction::up);

// All of these take the shorter way.
Quaternion LerpUnclamped(Quaternion from, Quaternion to, float factor);
Quaternion SlerpUnclamped(Quaternion from, Quaternion to, float factor);
inline Quaternion Lerp(Quaternion from, Quaternion to, float factor) {
    return LerpUnclamped(from, to, Clamp01(factor));
}
inline Quaternion Slerp(Quaternion from, Quaternion to, float factor) {
    return SlerpUnclamped(from, to, Clamp01(factor));
}
Quaternion RotateTowards(Quaternion from, Quaternion to, float maxDegrees);

// Scales, then turns, then moves.
inline Matrix MakeMatrix(Vector3 position, Quaternion rotation, Vector3 scale) {
    const glm::mat3 axes = glm::mat3_cast(rotation);
    return {Vector4(axes[0] * scale.x, 0), Vector4(axes[1] * scale.y, 0), Vector4(axes[2] * scale.z, 0),
            Vector4(position, 1)};
}
// All zeros for a matrix that has no inverse.
Matrix Inverse(const Matrix& matrix);
inline Vector3 TransformPoint(const Matrix& matrix, Vector3 point) { return matrix * Vector4(point, 1); }
// Scaled and turned, but not moved.
inline Vector3 TransformVector(const Matrix& matrix, Vector3 vector) { return matrix * Vector4(vector, 0); }

}
