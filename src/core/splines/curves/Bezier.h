#pragma once
#include "core/splines/curves/SplineCommon.h"

// A cubic Bezier segment, which runs from the first control point to the last.
namespace Quovell::Bezier {

Vector3 PointAlongSpline(float t, const SplineControlPoints& controls);
Vector3 TangentAlongSpline(float t, const SplineControlPoints& controls);
// The magnitude is a third of the derivative's.
PositionAndTangent PointAndTangentAlongSpline(float& tangentMagnitude, float t, const SplineControlPoints& controls);
Vector3 DerivativeAlongBezier(float t, const SplineControlPoints& controls);
Vector3 SecondDerivativeAlongBezier(float t, const SplineControlPoints& controls);

float CalculateLength(const SplineControlPoints& controls);
float CalculateSegmentLengthRecursive(float startT, float endT, const SplineControlPoints& controls);
float CalculateLengthBruteForce(const SplineControlPoints& controls, int iterations);

std::pair<SplineControlPoints, SplineControlPoints> SplitSpline(const SplineControlPoints& controls, float ratio);
// One segment that comes close to both.
SplineControlPoints CombineSplines(const SplineControlPoints& first, const SplineControlPoints& second);

// The parameter, by halving from the middle: a local search.
float FindNearestPointOnSpline(Vector3 point, const SplineControlPoints& controls, float epsilon);

// The parameter near the start at which that coordinate turns round; 0 if none is found.
float NewtonRaphsonIterationX(float startPoint, const SplineControlPoints& controls);
float NewtonRaphsonIterationZ(float startPoint, const SplineControlPoints& controls);
// Extremes in y between the ends are not looked for.
Bounds CalculateBoundsAxisAligned(int numSteps, const SplineControlPoints& controls);
// The corners of a box that lies along the chord: the lower four, then the upper four.
std::array<Vector3, 8> CalculateBounds(int numSteps, const SplineControlPoints& controls);

}
