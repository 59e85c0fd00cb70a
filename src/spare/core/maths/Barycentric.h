#pragma once
#include "core/maths/MathUtilities.h"

namespace Quovell {

// Barycentric coordinates: the position of a point in a triangle, given by one weight for each corner.
struct Barycentric {
    Barycentric(float first, float second, float third) : u(first), v(second), w(third) {}
    // Accepts vectors of any dimension. The weights are NaN if the triangle has no area.
    template <class Vector> Barycentric(Vector a, Vector b, Vector c, Vector point) {
        const Vector toA = a - c, toB = b - c, toPoint = point - c;
        const float aa = glm::dot(toA, toA), bb = glm::dot(toB, toB), ab = glm::dot(toA, toB);
        const float aPoint = glm::dot(toA, toPoint), bPoint = glm::dot(toB, toPoint);
        const float determinant = aa * bb - ab * ab;
        u = (bb * aPoint - ab * bPoint) / determinant;
        v = (aa * bPoint - ab * aPoint) / determinant;
        w = 1 - u - v;
    }
    Barycentric(Colour a, Colour b, Colour c, Colour point) : Barycentric(Rgb(a), Rgb(b), Rgb(c), Rgb(point)) {}

    static bool IsNormalisedRange(float weight) {
        return weight > -MathUtilities::zeroTolerance && weight < 1 + MathUtilities::zeroTolerance;
    }
    bool IsInside() const { return IsNormalisedRange(u) && IsNormalisedRange(v) && IsNormalisedRange(w); }
    template <class T> T Interpolate(T a, T b, T c) const { return a * u + b * v + c * w; }

    float u, v, w;

private:
    static Vector3 Rgb(Colour colour) { return {colour.r, colour.g, colour.b}; }
};

}
