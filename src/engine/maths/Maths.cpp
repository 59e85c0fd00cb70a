/*
 * Implements the longer vector, rotation and matrix functions. Directions are normalised first,
 * and those too short to normalise become zero and take a separate branch, which keeps NaN out of
 * the results. Turning one direction into another rests on TurningAxis and RadiansBetween, which
 * SlerpUnclamped for vectors and FromToRotation share. Internal helpers use radians, and the
 * public functions convert to and from degrees.
 */
#include "engine/maths/Maths.h"
#include <algorithm>

namespace engine {

namespace {

// The dot product of two unit quaternions is the cosine of half the angle between them, so this
// limit is about 0.16 degrees.
constexpr float sameRotationDot = 0.999999f;

// Calculates with doubles, because C libraries round the float version of atan2 differently, and the results must be
// the same on every machine.
float ArcTangent(float y, float x) { return float(std::atan2(double(y), double(x))); }
float ArcCosine(float cosine) { return float(std::acos(double(cosine))); }

// Returns the angle between two directions. Unlike the arc cosine, this is exact for nearly equal or opposite
// directions too.
float RadiansBetween(Vector3 from, Vector3 to) { return ArcTangent(Length(Cross(from, to)), Dot(from, to)); }

// Returns the axis around which `from` must be rotated to get `to`. Both must have the length 1. If they are equal or
// opposite, returns any axis that is perpendicular to them.
Vector3 TurningAxis(Vector3 from, Vector3 to) {
    const Vector3 axis = Normalised(Cross(from, to));
    if (!IsZero(axis)) return axis;
    // A helper axis nearly parallel to `from` would leave almost nothing after the projection, so
    // a steep `from` uses the right axis instead of up.
    return Normalised(ProjectOnPlane(std::abs(from.y) < 0.9f ? Direction::up : Direction::right, from));
}

Quaternion FromAxisRadians(Vector3 unitAxis, float radians) { return glm::angleAxis(radians, unitAxis); }

float ToDegreesOfCircle(float radians) {
    const float degrees = radians * radiansToDegrees;
    const float roundingNoise = 0.0001f; // slightly negative angles must become 0, not 360
    return degrees < -roundingNoise ? degrees + 360 : std::max(0.0f, degrees);
}

// Moves a critically damped spring by one frame. From 0 to 10 with velocity 0, smoothTime 1 and
// frameTime 0.5, decay is 1 / 2.715, the result is about 2.63 and the new velocity about 7.37.
template <class T> T Damp(T current, T target, T& velocity, float smoothTime, float frameTime) {
    const float omega = 2 / std::max(smoothTime, 0.0001f);
    const float x = omega * frameTime;
    // Approximates exp(-x) without calling the C library.
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const T offset = current - target;
    const T push = (velocity + omega * offset) * frameTime;
    velocity = (velocity - omega * push) * decay;
    const T result = target + (offset + push) * decay;
    // A positive product means that the result lies beyond the target. Then stop at the target and
    // clear the velocity, or the next frame would carry on past it.
    if (glm::dot(target - current, result - target) <= 0) return result;
    velocity = T(0);
    return target;
}

}

Vector3 ClampLength(Vector3 vector, float maxLength) {
    return SquaredLength(vector) > maxLength * maxLength ? Normalised(vector) * maxLength : vector;
}

Vector3 Project(Vector3 vector, Vector3 direction) {
    // Dividing by the squared length allows a direction of any length: (3, 4, 0) along (2, 0, 0)
    // gives (3, 0, 0).
    return IsZero(direction) ? Vector3() : direction * (Dot(vector, direction) / SquaredLength(direction));
}

float Angle(Vector3 from, Vector3 to) {
    const float lengths = std::sqrt(SquaredLength(from) * SquaredLength(to));
    if (lengths < 1e-15f) return 0;
    // Rounding can push the quotient slightly past 1, where the arc cosine is NaN.
    return ArcCosine(Clamp(Dot(from, to) / lengths, -1, 1)) * radiansToDegrees;
}

// Sign(0) is 1, so the angle stays positive if the vectors are parallel or the axis is
// perpendicular to their cross product.
float SignedAngle(Vector3 from, Vector3 to, Vector3 axis) { return Angle(from, to) * Sign(Dot(axis, Cross(from, to))); }

Vector3 SlerpUnclamped(Vector3 from, Vector3 to, float factor) {
    const Vector3 start = Normalised(from), end = Normalised(to);
    if (IsZero(start) || IsZero(end)) return LerpUnclamped(from, to, factor);
    const Quaternion turn = FromAxisRadians(TurningAxis(start, end), RadiansBetween(start, end) * factor);
    // Halfway from (2, 0, 0) to (0, 4, 0), the direction has turned by 45 degrees and the length
    // is 3.
    return turn * start * LerpUnclamped(Length(from), Length(to), factor);
}

Vector3 MoveTowards(Vector3 current, Vector3 target, float maxStep) {
    const float distance = Distance(current, target);
    // A negative maxStep moves away from the target. The test for 0 then prevents a division by 0.
    return distance == 0 || distance <= maxStep ? target : current + (target - current) / distance * maxStep;
}

float SmoothDamp(float current, float target, float& velocity, float smoothTime, float frameTime) {
    return Damp(current, target, velocity, smoothTime, frameTime);
}

Vector2 SmoothDamp(Vector2 current, Vector2 target, Vector2& velocity, float smoothTime, float frameTime) {
    return Damp(current, target, velocity, smoothTime, frameTime);
}

Vector3 SmoothDamp(Vector3 current, Vector3 target, Vector3& velocity, float smoothTime, float frameTime) {
    return Damp(current, target, velocity, smoothTime, frameTime);
}

Quaternion Normalised(Quaternion rotation) {
    const float length = std::sqrt(Dot(rotation, rotation));
    return length > 0 ? rotation / length : noRotation;
}

bool AboutEqual(Quaternion a, Quaternion b) { return Dot(a, b) > sameRotationDot; }

float Angle(Quaternion a, Quaternion b) {
    // A quaternion and its negative are the same rotation, so the sign is dropped.
    const float dot = std::abs(Dot(a, b));
    return dot > sameRotationDot ? 0 : 2 * ArcCosine(dot) * radiansToDegrees;
}

Quaternion FromEuler(Vector3 degrees) {
    const Vector3 radians = degrees * degreesToRadians;
    return FromAxisRadians(Direction::up, radians.y) * FromAxisRadians(Direction::right, radians.x) *
           FromAxisRadians(Direction::forward, radians.z);
}

// Reads the angles from the rotated axes. Rotation around z leaves the forward axis in place, so
// that axis alone gives x and y. The angle x comes out within 90 degrees of level: (120, 0, 0)
// returns as (60, 180, 180), which is the same rotation.
Vector3 ToEuler(Quaternion rotation) {
    const glm::mat3 axes = glm::mat3_cast(Normalised(rotation));
    const Vector3 right = axes[0], up = axes[1], forward = axes[2];
    const float level = std::hypot(forward.x, forward.z);
    const float pitch = ToDegreesOfCircle(ArcTangent(-forward.y, level));
    // If the forward axis points straight up or down, rotations around y and around z have the same effect. Return the
    // whole rotation as y, and 0 as z.
    if (level < 0.0005f) return {pitch, ToDegreesOfCircle(ArcTangent(-right.z, right.x)), 0};
    return {pitch, ToDegreesOfCircle(ArcTangent(forward.x, forward.z)), ToDegreesOfCircle(ArcTangent(right.y, up.y))};
}

Quaternion FromAxisAngle(Vector3 axis, float degrees) {
    axis = Normalised(axis);
    return IsZero(axis) ? noRotation : FromAxisRadians(axis, degrees * degreesToRadians);
}

AxisAngle ToAxisAngle(Quaternion rotation) {
    const Vector3 axis(rotation.x, rotation.y, rotation.z);
    const float sine = Length(axis);
    if (sine == 0) return {};
    // The vector part has the sine of half the angle as its length, and w is the cosine. A
    // negative w gives more than 180 degrees.
    return {axis / sine, 2 * ArcTangent(sine, rotation.w) * radiansToDegrees};
}

Quaternion FromToRotation(Vector3 from, Vector3 to) {
    const Vector3 start = Normalised(from), end = Normalised(to);
    if (IsZero(start) || IsZero(end)) return noRotation;
    return FromAxisRadians(TurningAxis(start, end), RadiansBetween(start, end));
}

Quaternion LookRotation(Vector3 forward, Vector3 up) {
    const Vector3 z = Normalised(forward);
    const Vector3 x = Normalised(Cross(up, z));
    // `forward` is zero or parallel to `up`, or `up` is zero, so `up` can't fix the roll.
    if (IsZero(x)) return FromToRotation(Direction::forward, z);
    return Normalised(glm::quat_cast(glm::mat3(x, Cross(z, x), z)));
}

Quaternion LerpUnclamped(Quaternion from, Quaternion to, float factor) {
    // Flipping the sign of `to` when the dot product is negative takes the shorter way round.
    return Normalised(from * (1 - factor) + to * (Sign(Dot(from, to)) * factor));
}

Quaternion SlerpUnclamped(Quaternion from, Quaternion to, float factor) {
    return Normalised(glm::slerp(glm::dquat(Normalised(from)), glm::dquat(Normalised(to)), double(factor)));
}

Quaternion RotateTowards(Quaternion from, Quaternion to, float maxDegrees) {
    const float angle = Angle(Normalised(from), Normalised(to));
    // With 90 degrees between them and maxDegrees 30, the factor is 1/3.
    return angle == 0 || angle <= maxDegrees ? to : SlerpUnclamped(from, to, maxDegrees / angle);
}

Matrix Inverse(const Matrix& matrix) {
    // Also rejects determinants that are subnormal, infinite or NaN, so a uniform scale of 1e-13
    // gives zeros.
    return std::isnormal(glm::determinant(matrix)) ? glm::inverse(matrix) : Matrix(0);
}

}
