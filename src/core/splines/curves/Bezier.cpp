/*
 * Evaluates cubic Bezier curves, and builds lengths, splits, merges, nearest points and boxes on
 * these evaluations. The parameter t goes from 0 at the first control point to 1 at the last; the
 * evaluators don't clamp it, so other values extend the curve. Tangents and first derivatives
 * share one helper. The boxes use Newton's method to find where a coordinate turns around, and
 * then evaluate the curve there.
 */
#include "core/splines/curves/Bezier.h"

namespace Quovell::Bezier {
namespace {

constexpr int mostNearestPasses = 1000, mostNewtonSteps = 11;
constexpr float newtonTolerance = 0.001f;

// Leaves out the factor 3 of the true derivative. Normalised tangents don't need it, and
// DerivativeAlongBezier puts it back.
Vector3 ThirdOfDerivative(float t, const SplineControlPoints& c) {
    const float u = 1 - t;
    return u * u * (c.m_controlPt1 - c.m_controlPt0) + 2 * u * t * (c.m_controlPt2 - c.m_controlPt1) +
           t * t * (c.m_controlPt3 - c.m_controlPt2);
}

// Looks for a zero of the first derivative on one axis. If the second derivative is zero, the
// division gives infinity or NaN, the tolerance test keeps failing, and the result is 0 after the
// last step.
float NewtonRaphsonIteration(int axis, float t, const SplineControlPoints& controls) {
    for (int step = 0; step < mostNewtonSteps; ++step) {
        const float next =
            t - DerivativeAlongBezier(t, controls)[axis] / SecondDerivativeAlongBezier(t, controls)[axis];
        // Returns the value from before the last step, which differs from the next one by less
        // than the tolerance.
        if (std::abs(next - t) < newtonTolerance) return t;
        t = next;
    }
    return 0;
}

}

Vector3 PointAlongSpline(float t, const SplineControlPoints& c) {
    const float u = 1 - t;
    return u * u * u * c.m_controlPt0 + 3 * u * u * t * c.m_controlPt1 + 3 * u * t * t * c.m_controlPt2 +
           t * t * t * c.m_controlPt3;
}

Vector3 TangentAlongSpline(float t, const SplineControlPoints& controls) {
    return Normalised(ThirdOfDerivative(t, controls));
}

PositionAndTangent PointAndTangentAlongSpline(float& tangentMagnitude, float t, const SplineControlPoints& controls) {
    const Vector3 tangent = ThirdOfDerivative(t, controls);
    // This is a third of the length of the true derivative, because the helper omits the factor 3.
    tangentMagnitude = Length(tangent);
    return {PointAlongSpline(t, controls), Normalised(tangent)};
}

Vector3 DerivativeAlongBezier(float t, const SplineControlPoints& controls) {
    return 3.0f * ThirdOfDerivative(t, controls);
}

Vector3 SecondDerivativeAlongBezier(float t, const SplineControlPoints& c) {
    return 6 * (1 - t) * (c.m_controlPt2 - 2.0f * c.m_controlPt1 + c.m_controlPt0) +
           6 * t * (c.m_controlPt3 - 2.0f * c.m_controlPt2 + c.m_controlPt1);
}

float CalculateLength(const SplineControlPoints& controls) { return CalculateSegmentLengthRecursive(0, 1, controls); }

float CalculateSegmentLengthRecursive(float startT, float endT, const SplineControlPoints& controls) {
    return SplineCommon::CalculateSegmentLengthRecursive(startT, endT, controls, &PointAlongSpline);
}

float CalculateLengthBruteForce(const SplineControlPoints& controls, int iterations) {
    float length = 0;
    // Adds up straight chords, so the result approaches the true length from below as the
    // iterations increase. With 0 iterations it is 0.
    for (int i = 0; i < iterations; ++i)
        length += Distance(PointAlongSpline(float(i) / iterations, controls),
                           PointAlongSpline(float(i + 1) / iterations, controls));
    return length;
}

// De Casteljau's algorithm.
std::pair<SplineControlPoints, SplineControlPoints> SplitSpline(const SplineControlPoints& controls, float ratio) {
    const Vector3 a = LerpUnclamped(controls.m_controlPt0, controls.m_controlPt1, ratio);
    const Vector3 b = LerpUnclamped(controls.m_controlPt1, controls.m_controlPt2, ratio);
    const Vector3 c = LerpUnclamped(controls.m_controlPt2, controls.m_controlPt3, ratio);
    const Vector3 before = LerpUnclamped(a, b, ratio), after = LerpUnclamped(b, c, ratio);
    // The points before, cut and after lie on one line, so the halves join smoothly. On one axis,
    // the controls 0, 0, 4, 4 with ratio 0.5 give 0, 0, 1, 2 and 2, 3, 4, 4.
    const Vector3 cut = LerpUnclamped(before, after, ratio);
    return {{controls.m_controlPt0, a, before, cut}, {cut, after, c, controls.m_controlPt3}};
}

// The segments must meet at the end of the first one: the start of the second is not read, nor are
// the two handles next to the joint. The result passes through the joint at t = 0.5.
SplineControlPoints CombineSplines(const SplineControlPoints& first, const SplineControlPoints& second) {
    const Vector3 start = first.m_controlPt0, joint = first.m_controlPt3, end = second.m_controlPt3;
    const Vector3 middle = PointAlongSpline(0.5f, {start, first.m_controlPt1, second.m_controlPt2, end});
    const Vector3 betweenHandles = (first.m_controlPt1 + second.m_controlPt2) / 2.0f;
    // The first argument works out as the midpoint of start and end, whatever the handles are. The
    // result is the point midway between the new handles that puts the curve on the joint. With
    // ends 0 and 8 and joint 7, the midpoint is 4 and base is 8, since 4/4 + 3 * 8/4 = 7.
    const Vector3 base = LerpUnclamped(middle + 3.0f * (middle - betweenHandles), joint, 4 / 3.0f);
    // Makes the merged curve run through the joint parallel to the start handle of the first
    // segment.
    const Vector3 reach = (first.m_controlPt1 - start) / 4.0f;
    // Each factor 2 undoes one halving of De Casteljau's algorithm at t = 0.5, going from the
    // middle of the curve back out to the handles.
    return {start, LerpUnclamped(start, LerpUnclamped(base, joint - reach, 2), 2),
            LerpUnclamped(end, LerpUnclamped(base, joint + reach, 2), 2), end};
}

float FindNearestPointOnSpline(Vector3 point, const SplineControlPoints& controls, float epsilon) {
    const auto error = [&](float t) { return SquaredLength(PointAlongSpline(t, controls) - point); };
    float t = 0.5f, step = 0.5f;
    for (int pass = 0; step > epsilon && pass < mostNearestPasses; ++pass) {
        // The moves of 0.25, 0.125 and so on add up to less than 0.5, so t stays between 0 and 1
        // without a clamp. With epsilon 0.1 there are three passes, and the last step is 0.0625.
        step /= 2;
        const float here = error(t), before = error(t - step), after = error(t + step);
        if (before < here || after < here) t += before < after ? -step : step;
    }
    return t;
}

float NewtonRaphsonIterationX(float startPoint, const SplineControlPoints& controls) {
    return NewtonRaphsonIteration(0, startPoint, controls);
}

float NewtonRaphsonIterationZ(float startPoint, const SplineControlPoints& controls) {
    return NewtonRaphsonIteration(2, startPoint, controls);
}

Bounds CalculateBoundsAxisAligned(int numSteps, const SplineControlPoints& controls) {
    // The end points are included first, because the search below adds only turning points inside
    // the curve.
    Bounds box{controls.m_controlPt0};
    box.Include(controls.m_controlPt3);
    for (int step = 0; step <= numSteps; ++step) {
        // Several starting points are tried because one Newton search finds at most one turning
        // point. With numSteps 4 they are 0, 0.25, 0.5, 0.75 and 1. Finding the same point twice
        // does not change the box.
        const float start = float(step) / numSteps;
        for (const float t : {NewtonRaphsonIterationX(start, controls), NewtonRaphsonIterationZ(start, controls)})
            if (t > 0 && t < 1) box.Include(PointAlongSpline(t, controls));
    }
    return box;
}

std::array<Vector3, 8> CalculateBounds(int numSteps, const SplineControlPoints& controls) {
    const Vector3 origin = controls.m_controlPt0;
    // Turns the line between the end points onto the z axis. The box is then computed in that
    // frame, with the start of the curve at zero.
    const Quaternion alongZ = FromToRotation(controls.m_controlPt3 - origin, Direction::forward);
    const Bounds box = CalculateBoundsAxisAligned(numSteps, {Vector3(), alongZ * (controls.m_controlPt1 - origin),
                                                             alongZ * (controls.m_controlPt2 - origin),
                                                             alongZ * (controls.m_controlPt3 - origin)});
    std::array<Vector3, 8> corners{
        {{-1, -1, -1}, {-1, -1, 1}, {1, -1, 1}, {1, -1, -1}, {-1, 1, -1}, {-1, 1, 1}, {1, 1, 1}, {1, 1, -1}}};
    // Takes each corner back in reverse order: first the inverse rotation, then the shift to the
    // start of the curve. The signs in the table select the side of the box on each axis.
    for (Vector3& corner : corners) corner = origin + Inverse(alongZ) * (box.centre + corner * box.extents);
    return corners;
}

}
