#pragma once
#include "core/splines/curves/SplineCommon.h"

// Functions for uniform Catmull-Rom curves. Each curve starts at its second control point and ends at its third.
namespace Quovell::CatmullRom {

Vector3 PointAlongSpline(float t, const SplineControlPoints& controls);
Vector3 TangentAlongSpline(float t, const SplineControlPoints& controls);
// Returns the point at t, and the tangent with length 1. Sets `tangentMagnitude` to the length of the tangent before it
// was normalised.
PositionAndTangent PointAndTangentAlongSpline(float& tangentMagnitude, float t, const SplineControlPoints& controls);

float CalculateLength(const SplineControlPoints& controls);
float CalculateSegmentLengthRecursive(float startT, float endT, const SplineControlPoints& controls);

// Returns the curve parameter of the nearest point. Searches from the middle of the curve with ever smaller steps, so
// the result may be only a local minimum.
float FindNearestPointOnSpline(Vector3 point, const SplineControlPoints& controls, float epsilon = 0.001f);

}
