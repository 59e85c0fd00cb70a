#include "core/splines/curves/SplineCommon.h"

namespace Quovell::SplineCommon {
namespace {

constexpr double shortestPiece = 0.1, lengthTolerance = 0.000001;

struct Sample {
    float t;
    Vector3 point;
};

float Measure(Sample from, Sample to, float knownLength, const SplineControlPoints& controls, PointAlongSpline point) {
    const float t = (from.t + to.t) / 2;
    const Sample middle{t, point(t, controls)};
    const float first = Distance(from.point, middle.point), second = Distance(middle.point, to.point);
    const float length = first + second;
    if (!(length > shortestPiece) || std::abs(knownLength - length) <= lengthTolerance) return length;
    return Measure(from, middle, first, controls, point) + Measure(middle, to, second, controls, point);
}

}

float CalculateSegmentLengthRecursive(float startT, float endT, const SplineControlPoints& controls,
                                      PointAlongSpline point) {
    // Pass 0 as the known length, so that Measure always divides the curve further. Otherwise it could take an S-curve
    // for a straight line.
    return Measure({startT, point(startT, controls)}, {endT, point(endT, controls)}, 0, controls, point);
}

}
