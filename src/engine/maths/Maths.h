#pragma once
#include "engine/maths/Scalar.h"
#include "engine/maths/Vector.h"

// Functions for vectors, rotations and matrices. Where GLM would return NaN, they return a defined value. Angles are in
// degrees.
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

// Vectors up to this length are treated as zero, because they have no clear direction.
inline constexpr float negligibleLength = 0.00001f;
inline bool IsZero(Vector2 vector) { return SquaredLength(vector) < negligibleLength * negligibleLength; }
inline bool IsZero(Vector3 vector) { return SquaredLength(vector) < negligibleLength * negligibleLength; }
inline bool AboutEqual(Vector2 a, Vector2 b) { return IsZero(a - b); }
inline bool AboutEqual(Vector3 a, Vector3 b) { return IsZero(a - b); }

// Returns the vector with length 1, or zero if the vector is too short to have a direction.
inline Vector3 Normalised(Vector3 vector) {
    const float length = Length(vector);
    return length > negligibleLength ? vector / length : Vector3();
}
inline Vector2 Normalised(Vector2 vector) { return Normalised(Vector3(vector, 0)); }
Vector3 ClampLength(Vector3 vector, float maxLength);
// Returns the part of the vector that is parallel to the direction.
Vector3 Project(Vector3 vector, Vector3 direction);
inline Vector3 ProjectOnPlane(Vector3 vector, Vector3 normal) { return vector - Project(vector, normal); }

// Returns the angle from 0 to 180 degrees, or 0 if one of the vectors is zero.
float Angle(Vector3 from, Vector3 to);
inline float Angle(Vector2 from, Vector2 to) { return Angle(Vector3(from, 0), Vector3(to, 0)); }
// Like Angle, but negative if `from` must be rotated around `axis` by a negative angle to reach `to`.
float SignedAngle(Vector3 from, Vector3 to, Vector3 axis);

inline Vector2 LerpUnclamped(Vector2 from, Vector2 to, float factor) { return from + (to - from) * factor; }
inline Vector3 LerpUnclamped(Vector3 from, Vector3 to, float factor) { return from + (to - from) * factor; }
inline Vector4 LerpUnclamped(Vector4 from, Vector4 to, float factor) { return from + (to - from) * factor; }
inline Vector2 Lerp(Vector2 from, Vector2 to, float factor) { return LerpUnclamped(from, to, Clamp01(factor)); }
inline Vector3 Lerp(Vector3 from, Vector3 to, float factor) { return LerpUnclamped(from, to, Clamp01(factor)); }
inline Vector4 Lerp(Vector4 from, Vector4 to, float factor) { return LerpUnclamped(from, to, Clamp01(factor)); }
// Interpolates the direction at a constant angular speed, and the length linearly.
Vector3 SlerpUnclamped(Vector3 from, Vector3 to, float factor);
inline Vector3 Slerp(Vector3 from, Vector3 to, float factor) { return SlerpUnclamped(from, to, Clamp01(factor)); }
Vector3 MoveTowards(Vector3 current, Vector3 target, float maxStep);
Vector2 SmoothDamp(Vector2 current, Vector2 target, Vector2& velocity, float smoothTime, float frameTime);
Vector3 SmoothDamp(Vector3 current, Vector3 target, Vector3& velocity, float smoothTime, float frameTime);

inline constexpr Quaternion noRotation{1, 0, 0, 0};
// Four zeros: a rotation that was never set. Rotating a vector by zeroRotation returns the vector unchanged, and no
// function in this file returns NaN for zeroRotation.
inline constexpr Quaternion zeroRotation{0, 0, 0, 0};

inline float Dot(Quaternion a, Quaternion b) { return glm::dot(a, b); }
inline Quaternion Inverse(Quaternion rotation) { return glm::conjugate(rotation); }
// Returns the rotation with length 1, or noRotation if all four numbers are 0.
Quaternion Normalised(Quaternion rotation);
bool AboutEqual(Quaternion a, Quaternion b);
float Angle(Quaternion a, Quaternion b);

// Rotates around z first, then around x, then around y.
Quaternion FromEuler(Vector3 degrees);
inline Quaternion FromEuler(float x, float y, float z) { return FromEuler({x, y, z}); }
// Returns the angles around the x, y and z axes, from 0 to 360 degrees.
Vector3 ToEuler(Quaternion rotation);

struct AxisAngle {
    Vector3 axis = Direction::right;
    float degrees = 0;
};
// Returns noRotation if the axis is zero.
Quaternion FromAxisAngle(Vector3 axis, float degrees);
AxisAngle ToAxisAngle(Quaternion rotation);

// Returns the shortest rotation from one direction to the other.
Quaternion FromToRotation(Vector3 from, Vector3 to);
// Returns the rotation that turns the z axis to `forward`, or noRotation if `forward` is zero.
Quaternion LookRotation(Vector3 forward, Vector3 up = Direction::up);

// Interpolates between two rotations, in the direction in which the angle is smaller.
Quaternion LerpUnclamped(Quaternion from, Quaternion to, float factor);
// Like LerpUnclamped, but at a constant angular speed.
Quaternion SlerpUnclamped(Quaternion from, Quaternion to, float factor);
inline Quaternion Lerp(Quaternion from, Quaternion to, float factor) {
    return LerpUnclamped(from, to, Clamp01(factor));
}
inline Quaternion Slerp(Quaternion from, Quaternion to, float factor) {
    return SlerpUnclamped(from, to, Clamp01(factor));
}
Quaternion RotateTowards(Quaternion from, Quaternion to, float maxDegrees);

// Returns a matrix that first scales, then rotates, then moves.
inline Matrix MakeMatrix(Vector3 position, Quaternion rotation, Vector3 scale) {
    const glm::mat3 axes = glm::mat3_cast(rotation);
    return {Vector4(axes[0] * scale.x, 0), Vector4(axes[1] * scale.y, 0), Vector4(axes[2] * scale.z, 0),
            Vector4(position, 1)};
}
// Returns all zeros if the matrix has no inverse.
Matrix Inverse(const Matrix& matrix);
inline Vector3 TransformPoint(const Matrix& matrix, Vector3 point) { return matrix * Vector4(point, 1); }
// Scales and rotates the vector, but does not move it.
inline Vector3 TransformVector(const Matrix& matrix, Vector3 vector) { return matrix * Vector4(vector, 0); }

}
