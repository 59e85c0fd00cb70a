/*
 * Evaluates a cubic polynomial in t whose four coefficient vectors are derived from the control
 * points and stored next to them. Points and tangents both go through FillCache first, so they can
 * be requested in any order. Lengths and nearest points are found numerically, by evaluating
 * points.
 */
#include "core/splines/curves/CatmullRom.h"

namespace Quovell::CatmullRom {
namespace {

// Writes to mutable members, so two threads mustn't share one SplineControlPoints without locking,
// although it is passed as const.
void FillCache(const SplineControlPoints& c) {
    if (std::exchange(c.m_cacheSet, true)) return;
    c.m_cacheVector1 = 2.0f * c.m_controlPt1;
    c.m_cacheVector2 = c.m_controlPt2 - c.m_controlPt0;
    c.m_cacheVector3 = 2.0f * c.m_controlPt0 - 5.0f * c.m_controlPt1 + 4.0f * c.m_controlPt2 - c.m_controlPt3;
    c.m_cacheVector4 = -c.m_controlPt0 + 3.0f * c.m_controlPt1 - 3.0f * c.m_controlPt2 + c.m_controlPt3;
}

// Leaves out the factor 0.5 of PointAlongSpline, which has no effect on the direction.
Vector3 TwiceTheDerivative(float t, const SplineControlPoints& c) {
    FillCache(c);
    return c.m_cacheVector2 + 2 * t * c.m_cacheVector3 + 3 * t * t * c.m_cacheVector4;
}

}

Vector3 PointAlongSpline(float t, const SplineControlPoints& c) {
    FillCache(c);
    return 0.5f * (c.m_cacheVector1 + t * (c.m_cacheVector2 + t * (c.m_cacheVector3 + t * c.m_cacheVector4)));
}

Vector3 TangentAlongSpline(float t, const SplineControlPoints& controls) {
    return Normalised(TwiceTheDerivative(t, controls));
}

PositionAndTangent PointAndTangentAlongSpline(float& tangentMagnitude, float t, const SplineControlPoints& controls) {
    const Vector3 tangent = TwiceTheDerivative(t, controls);
    tangentMagnitude = Length(tangent);
    return {PointAlongSpline(t, controls), Normalised(tangent)};
}

float CalculateLength(const SplineControlPoints& controls) { return CalculateSegmentLengthRecursive(0, 1, controls); }

float CalculateSegmentLengthRecursive(float startT, float endT, const SplineControlPoints& controls) {
    return SplineCommon::CalculateSegmentLengthRecursive(startT, endT, controls, &PointAlongSpline);
}

// The steps are 0.25, 0.125 and so on, so t stays between 0 and 1 without clamping. With an
// epsilon of 0.001, the last step is about 0.00098. If epsilon is 0 or less, the search ends at
// the latest when the step underflows to 0.
float FindNearestPointOnSpline(Vector3 point, const SplineControlPoints& controls, float epsilon) {
    const auto error = [&](float t) { return SquaredLength(PointAlongSpline(t, controls) - point); };
    float t = 0.5f, here = error(t);
    for (float step = 0.5f; step > std::max(epsilon, 0.0f);) {
        step /= 2;
        const float before = error(t - step), after = error(t + step);
        if (before >= here && after >= here) continue;
        if (before == after) break;
        t += before < after ? -step : step;
        here = std::min(before, after);
    }
    return t;
}

}
