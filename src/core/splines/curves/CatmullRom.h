#pragma once
#include "core/splines/curves/SplineCommon.h"

// A uniform Catmull-Rom segment, which runs from the second control point to the third.
namespace Quovell::CatmullRom {

Vector3 PointAlongSpline(float t, const SplineControlPoints& controls);
Vector3 TangentAlongSpline(float t, const SplineControlPoints& controls);
// The magnitude is twice the derivative's.
PositionAndTangent PointAndTangentAlongSpline(float& tangentMagnitude, float t, const SplineControlPoints& controls);

float CalculateLength(const SplineControlPoints& controls);
float CalculateSegmentLengthRecursive(float startT, float endT, const SplineControlPoints& controls);

// The parameter, by halving from the middle: a local search.
float FindNearestPointOnSpline(Vector3 point, const SplineControlPoints& controls, float epsilon = 0.001f);

}
