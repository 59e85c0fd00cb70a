#pragma once
#include "core/splines/curves/BakedKnots.h"
#include "core/splines/spline/ISpline.h"

namespace Quovell {

// A spline whose knots are plain data, so that a copy of it brings no objects along.
template <class Knot> class BakedSpline : public ISpline {
public:
    // From one that has been measured.
    void Initialise(const ISpline& source) {
        CopySurfaceFrom(source);
        SetSplineType(source.GetSplineType());
        ClearKnotBounds();
        m_knots.resize(source.KnotCount());
        for (int index = 0; index < KnotCount(); ++index) m_knots[index].Initialise(source, index);
    }

    bool IsSegmented() const override { return Knot::isSegmented; }
    int KnotCount() const override { return int(m_knots.size()); }
    const Knot& KnotAt(int knotIndex) const override { return m_knots.at(knotIndex); }

protected:
    std::vector<Knot> m_knots;
};

// It gives the same points as its source.
class InertSpline : public BakedSpline<InertSplineKnot> {
    DESCRIBE(InertSpline, ISpline, m_knots)
};

// It is made of straight pieces, and needs no curve maths.
class SegmentedSpline : public BakedSpline<SegmentedSplineKnot> {
public:
    using ISpline::FindNearestKnotPosition;
    using ISpline::FindNearestSplineLocation;

    // What lies along a plane normal does not count. From a start knot it searches only while it comes nearer.
    SplineLocation FindNearestSplineLocation(Vector3 worldPosition, std::optional<Vector3> worldPlaneNormal,
                                             int startKnot) const;
    NearestKnotPosition FindNearestKnotPosition(Vector3 position, std::optional<Vector3> planeNormal,
                                                int knotIndex) const;

    DESCRIBE(SegmentedSpline, ISpline, m_knots)
};

}
