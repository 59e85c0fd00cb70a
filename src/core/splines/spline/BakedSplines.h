#pragma once
#include "core/splines/curves/BakedKnots.h"
#include "core/splines/spline/ISpline.h"

namespace Quovell {

// A spline whose knots are plain data instead of scene objects.
template <class Knot> class BakedSpline : public ISpline {
public:
    // Copies `source`. If `source` is an EditableSpline whose knots have moved, call its RecalculateLength first.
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

// A baked spline with a smooth curve.
class InertSpline : public BakedSpline<InertSplineKnot> {
    DESCRIBE(InertSpline, ISpline, m_knots)
};

// A baked spline with a polyline instead of a curve.
class SegmentedSpline : public BakedSpline<SegmentedSplineKnot> {
public:
    using ISpline::FindNearestKnotPosition;
    using ISpline::FindNearestSplineLocation;

    // Returns the location nearest to `worldPosition`. Distances in the direction of `worldPlaneNormal` are ignored.
    // Searches only near `startKnot`, or the whole spline if `startKnot` is negative.
    SplineLocation FindNearestSplineLocation(Vector3 worldPosition, std::optional<Vector3> worldPlaneNormal,
                                             int startKnot) const;
    NearestKnotPosition FindNearestKnotPosition(Vector3 position, std::optional<Vector3> planeNormal,
                                                int knotIndex) const;

    DESCRIBE(SegmentedSpline, ISpline, m_knots)
};

}
