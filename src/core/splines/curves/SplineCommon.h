#pragma once
#include "core/Engine.h"

// The spline library: curves and ribbons through knots, along which scenery is placed. The lanes of the runner don't
// use it. Their splines are in run/lanes.
namespace Quovell {

ENUMERATION(SplineType, Bezier, CatmullRom)

// The control points of a cubic segment. Don't change them after the first call of a CatmullRom function, which caches
// coefficients here.
struct SplineControlPoints {
    Vector3 m_controlPt0, m_controlPt1, m_controlPt2, m_controlPt3;
    mutable bool m_cacheSet = false;
    mutable Vector3 m_cacheVector1, m_cacheVector2, m_cacheVector3, m_cacheVector4;
};

// A position on the segment that starts at a knot. T is the curve parameter (0 to 1).
struct KnotT {
    int KnotIndex = 0;
    float T = 0;
};

// A position on the segment that starts at a knot. T is the fraction of the segment's length (0 to 1).
struct LinearRatio {
    int KnotIndex = 0;
    float T = 0;
};

struct PositionAndTangent {
    Vector3 Position;
    Vector3 Tangent; // has length 1, or is zero
};

namespace SplineCommon {

using PointAlongSpline = Vector3 (*)(float t, const SplineControlPoints& controls);

// Measures a part of a curve by adaptive subdivision: halves each piece until the sum of the lengths stops growing.
float CalculateSegmentLengthRecursive(float startT, float endT, const SplineControlPoints& controls,
                                      PointAlongSpline point);

}
}
