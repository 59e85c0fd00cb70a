#pragma once
#include "core/Engine.h"

// The spline library: curves and ribbons through knots, on which scenery is laid out. The lanes have a spline of their
// own, in run/lanes.
namespace Quovell {

ENUMERATION(SplineType, Bezier, CatmullRom)

// One cubic segment. Its points must not change after the first Catmull-Rom evaluation, which keeps its coefficients.
struct SplineControlPoints {
    Vector3 m_controlPt0, m_controlPt1, m_controlPt2, m_controlPt3;
    mutable bool m_cacheSet = false;
    mutable Vector3 m_cacheVector1, m_cacheVector2, m_cacheVector3, m_cacheVector4;
};

// A place on the segment that starts at a knot, by the curve's parameter.
struct KnotT {
    int KnotIndex = 0;
    float T = 0;
};

// The same by the share of the segment's length.
struct LinearRatio {
    int KnotIndex = 0;
    float T = 0;
};

struct PositionAndTangent {
    Vector3 Position;
    Vector3 Tangent; // of length 1, or zero
};

namespace SplineCommon {

using PointAlongSpline = Vector3 (*)(float t, const SplineControlPoints& controls);

// Adaptive subdivision: halves the stretch until that no longer makes it longer.
float CalculateSegmentLengthRecursive(float startT, float endT, const SplineControlPoints& controls,
                                      PointAlongSpline point);

}
}
