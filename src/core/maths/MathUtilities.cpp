#include "core/maths/MathUtilities.h"

namespace Quovell::MathUtilities {

float ClampToInt(float value, float tolerance) {
    const float whole = std::trunc(value + 0.5f);
    return WithinTolerance(value, whole, tolerance) ? whole : value;
}

Vector3 QuadraticFromPoints(float x0, float y0, float x1, float y1, float x2, float y2) {
    const float firstSlope = (y1 - y0) / (x1 - x0), secondSlope = (y2 - y1) / (x2 - x1);
    const float a = (secondSlope - firstSlope) / (x2 - x0);
    const float b = firstSlope - a * (x0 + x1);
    return {a, b, y0 - a * x0 * x0 - b * x0};
}

Vector2 ClosestPointOnEllipse(Vector2 point, float radiusX, float radiusY) {
    const float reach = Length(point / Vector2(radiusX, radiusY));
    return reach > 0 ? point / reach : Vector2(radiusX, 0);
}

Vector3 CalculateTorusPosition(float circleAngle, float tubeAngle, float tubeRadius, Vector3 segmentRadius) {
    const float circle = circleAngle * degreesToRadians, tube = tubeAngle * degreesToRadians;
    const float outwards = std::cos(tube) * tubeRadius;
    return {std::sin(circle) * (segmentRadius.x + outwards), std::sin(tube) * segmentRadius.y,
            std::cos(circle) * (segmentRadius.z + outwards)};
}

}
