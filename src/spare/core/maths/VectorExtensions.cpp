/*
 * Smooths, projects, converts and prints vectors and rotations, and extracts scale and rotation
 * from matrices. ForEachAxis carries the work that is done per axis: it calls a function with 0, 1
 * and 2 and builds a vector from the results. The smoothing functions update `velocity` in place,
 * so the caller has to keep it from one frame to the next. Vectors and quaternions share the two
 * helpers that write and read numbers in brackets.
 */
#include "spare/core/maths/VectorExtensions.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

namespace Quovell {
namespace {

std::string ToBracketedText(std::initializer_list<float> numbers, int decimals) {
    std::string text;
    // The text is empty only before the first number, which therefore gets the bracket instead of
    // a comma.
    for (const float number : numbers) text += (text.empty() ? "(" : ", ") + ToFixedText(number, decimals);
    return text + ")";
}

// Returns nothing unless the brackets hold exactly `count` numbers: "(1,2)" fails for a count of
// 3. The count can be 4 at most, the size of the Vector4.
std::optional<Vector4> ParseBracketed(std::string_view text, int count) {
    if (!text.starts_with('(') || !text.ends_with(')')) return {};
    const std::vector<std::string> parts = Split(text.substr(1, text.size() - 2), ',');
    if (std::ssize(parts) != count) return {};
    Vector4 numbers;
    for (int i = 0; i < count; ++i) {
        const std::optional<float> number = ParseNumber<float>(parts[i]);
        if (!number) return {};
        numbers[i] = *number;
    }
    return numbers;
}

Vector3 ForEachAxis(const auto& valueOf) { return {valueOf(0), valueOf(1), valueOf(2)}; }

}

namespace Vector3Extensions {

Vector3 ClampToZero(Vector3 v, float tolerance) {
    return ForEachAxis([&](int axis) { return MathUtilities::ClampToZero(v[axis], tolerance); });
}

Vector3 ClampToInt(Vector3 v, float tolerance) {
    return ForEachAxis([&](int axis) { return MathUtilities::ClampToInt(v[axis], tolerance); });
}

Vector3 SlerpClamped(const std::function<Vector3()>& from, const std::function<Vector3()>& to, float factor) {
    if (factor >= 1) return to();
    const Vector3 start = from();
    return factor <= 0 ? start : Slerp(start, to(), factor);
}

Vector3 MoveTowards(Vector3 from, Vector3 to, Vector3 amount) {
    return ForEachAxis([&](int axis) { return engine::MoveTowards(from[axis], to[axis], amount[axis]); });
}

Vector3 SmoothDampIndependentAxis(Vector3 current, Vector3 target, Vector3& velocity, Vector3 smoothTime,
                                  float frameTime) {
    return ForEachAxis([&](int axis) {
        if (current[axis] == target[axis]) return target[axis];
        return SmoothDamp(current[axis], target[axis], velocity[axis], smoothTime[axis], frameTime);
    });
}

Vector3 SmoothDampAngleIndependentAxis(Vector3 current, Vector3 target, Vector3& velocity, Vector3 smoothTime,
                                       float frameTime) {
    // If no time has passed, the angles and the velocity stay as they are.
    if (frameTime == 0) return current;
    // The target is restated as the current angle plus the turn. From 350 towards 10, a turn of 20
    // makes the target 370, so the angle moves on across 360 and not back through 180.
    const Vector3 turn = ForEachAxis([&](int axis) { return DeltaAngle(current[axis], target[axis]); });
    return SmoothDampIndependentAxis(current, current + turn, velocity, smoothTime, frameTime);
}

Vector3 ExtractScale(const Matrix& matrix) {
    // matrix[axis] is a column, the image of that axis, and its length is the scale along it.
    return ForEachAxis([&](int axis) { return glm::length(matrix[axis]); });
}

Vector3 ExtractScaleNegativeX(const Matrix& matrix) {
    // The sign is that of the determinant, which can't tell which axis is mirrored. Scales of (-2,
    // 3, 4) and (2, -3, 4) both give (-2, 3, 4).
    return ExtractScale(matrix) * Vector3(SignOfAngle(matrix[0], matrix[1], matrix[2]), 1, 1);
}

std::optional<Vector3> ProjectPointOnLine(Vector3 a, Vector3 b, Vector3 point, float lineLength) {
    // A length of 0 means that it has to be measured. If it is still 0, `a` and `b` coincide and
    // there is no direction to project on.
    if (lineLength == 0) lineLength = Distance(a, b);
    if (lineLength == 0) return {};
    const Vector3 direction = (b - a) / lineLength;
    // The distance from `a` along the line. For a line from (0, 0, 0) to (10, 0, 0), the point (4,
    // 3, 0) gives 4 and is projected to (4, 0, 0), while (12, 3, 0) gives 12 and is rejected.
    const float along = Dot(point - a, direction);
    if (along < 0 || along > lineLength) return {};
    return a + direction * along;
}

Vector3 PointOnCircleWithFixedY(Vector3 centre, float radians, float distance, float fixedY) {
    return {centre.x + std::cos(radians) * distance, fixedY, centre.z + std::sin(radians) * distance};
}

Vector3 PointOnCircleWithFixedYLHS(Vector3 centre, float radians, float distance, float fixedY) {
    return {centre.x + std::sin(radians) * distance, fixedY, centre.z + std::cos(radians) * distance};
}

std::string ToDebugString(Vector3 v, int decimals) { return ToBracketedText({v.x, v.y, v.z}, decimals); }

// The conversion to Vector3 drops the fourth component, which ParseBracketed doesn't set for a
// count of 3.
std::optional<Vector3> TryParse(std::string_view text) { return ParseBracketed(text, 3); }

}

namespace QuaternionExtensions {

Quaternion ExtractRotationFromMatrix(const Matrix& matrix) {
    const Vector3 forward = matrix[2];
    // A zero forward column gives no direction to look along.
    return IsZero(forward) ? noRotation : LookRotation(forward, matrix[1]);
}

float SignedAngle(Quaternion from, Quaternion to, Vector3 axis) {
    // The turn that leads to `to` when it is applied after `from`.
    const AxisAngle turn = ToAxisAngle(to * Inverse(from));
    return MathUtilities::ShortestAngle(Angle(axis, turn.axis) > 90 ? -turn.degrees : turn.degrees);
}

std::string ToDebugString(Quaternion q, int decimals) { return ToBracketedText({q.x, q.y, q.z, q.w}, decimals); }

std::optional<Quaternion> TryParse(std::string_view text) {
    // The text has w last, but the constructor takes it first: "(0,0,0,1)" is the identity.
    return ParseBracketed(text, 4).transform([](Vector4 v) { return Quaternion(v.w, v.x, v.y, v.z); });
}

}

}
