#pragma once
#include "core/splines/curves/BakedKnots.h"
#include "core/splines/ribbon/IRibbon.h"

namespace Quovell {

// A ribbon whose knots are plain data, so that a copy of it brings no objects along.
template <class SubKnot> class BakedRibbon : public IRibbon {
public:
    using Knot = std::array<SubKnot, 3>; // in the order of `ribbonAlignments`

    // From one that has been measured.
    void Initialise(const IRibbon& source) {
        CopySurfaceFrom(source);
        SetSplineTypes(source.GetSplineType(RibbonAlignment::Center), source.GetSplineType(RibbonAlignment::Left));
        ClearKnotSortStorage();
        m_knots.resize(source.KnotCount());
        for (int index = 0; index < KnotCount(); ++index)
            for (const RibbonAlignment alignment : ribbonAlignments)
                m_knots[index][GetCacheIndexFromAlignment(alignment)].Initialise(source[alignment], index);
    }

    bool IsSegmented() const override { return SubKnot::isSegmented; }
    int KnotCount() const override { return int(m_knots.size()); }
    const SubKnot& KnotAt(int knotIndex, RibbonAlignment alignment) const override {
        return m_knots.at(knotIndex)[GetCacheIndexFromAlignment(alignment)];
    }

protected:
    std::vector<Knot> m_knots;
};

// It gives the same points as its source.
class InertRibbon : public BakedRibbon<InertSplineKnot> {
    DESCRIBE(InertRibbon, IRibbon, m_knots)
};

// It is made of straight pieces, and needs no curve maths.
class SegmentedRibbon : public BakedRibbon<SegmentedSplineKnot> {
    DESCRIBE(SegmentedRibbon, IRibbon, m_knots)
};

}
