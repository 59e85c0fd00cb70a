#pragma once
#include "core/splines/curves/SplineCommon.h"

// Functions for cubic Bezier curves. Each curve starts at its first control point and ends at its last.
namespace Quovell::Bezier {

Vector3 PointAlongSpline(float t, const SplineControlPoints& controls);
Vector3 TangentAlongSpline(float t, const SplineControlPoints& controls);
// Returns the point at t, and the tangent with length 1. Sets `tangentMagnitude` to the length of the tangent before it
// was normalised.
PositionAndTangent PointAndTangentAlongSpline(float& tangentMagnitude, float t, const SplineControlPoints& controls);
Vector3 DerivativeAlongBezier(float t, const SplineControlPoints& controls);
Vector3 SecondDerivativeAlongBezier(float t, const SplineControlPoints& controls);

float CalculateLength(const SplineControlPoints& controls);
float CalculateSegmentLengthRecursive(float startT, float endT, const SplineControlPoints& controls);
float CalculateLengthBruteForce(const SplineControlPoints& controls, int iterations);

std::pair<SplineControlPoints, SplineControlPoints> SplitSpline(const SplineControlPoints& controls, float ratio);
// Returns a single segment that approximates the two given segments.
SplineControlPoints CombineSplines(const SplineControlPoints& first, const SplineControlPoints& second);

// Returns the curve parameter of the nearest point. Searches from the middle of the curve with ever smaller steps, so
// the result may be only a local minimum.
float FindNearestPointOnSpline(Vector3 point, const SplineControlPoints& controls, float epsilon);

// Returns the curve parameter near `startPoint` at which x has a minimum or maximum, or 0 if none is found.
float NewtonRaphsonIterationX(float startPoint, const SplineControlPoints& controls);
// Like NewtonRaphsonIterationX, for z.
float NewtonRaphsonIterationZ(float startPoint, const SplineControlPoints& controls);
// The box may be too small in y, because the function searches only for minima and maxima of x and z.
Bounds CalculateBoundsAxisAligned(int numSteps, const SplineControlPoints& controls);
// Returns the corners of a box around the curve, the lower four first. The box is aligned with the line between the
// curve's end points.
std::array<Vector3, 8> CalculateBounds(int numSteps, const SplineControlPoints& controls);

}
