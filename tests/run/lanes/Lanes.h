#pragma once
#include "run/lanes/Spline.h"

// Makes a spline through these points, ready for use.
inline Spline& MakeSpline(const std::vector<Vector3>& points, Ref<Object> parent = {}) {
    Object& object = Object::Make("Lane", parent);
    for (const Vector3& point : points) {
        Object& knot = Object::Make("Knot", object);
        knot.SetPosition(point);
        knot.Add<SplineKnot>();
    }
    Spline& spline = object.Add<Spline>();
    spline.Cache();
    return spline;
}

inline Spline& MakeStraight(Vector3 from, float length, Ref<Object> parent = {}) {
    return MakeSpline({from, from + Direction::forward * length}, parent);
}

// Returns a point on a quarter circle that starts at the origin along +z and turns right.
inline Vector3 OnBend(float radius, float degrees) {
    return Vector3(1 - std::cos(degrees * degreesToRadians), 0, std::sin(degrees * degreesToRadians)) * radius;
}
inline Spline& MakeBend(float radius) {
    std::vector<Vector3> points;
    for (int knot = 0; knot <= 16; ++knot) points.push_back(OnBend(radius, 90.0f * float(knot) / 16));
    return MakeSpline(points);
}
