#pragma once
#include "core/splines/curves/BakedKnots.h"
#include "core/splines/ribbon/IRibbon.h"

namespace Quovell {

// A ribbon whose knots are plain data instead of scene objects.
template <class SubKnot> class BakedRibbon : public IRibbon {
public:
    using Knot = std::array<SubKnot, 3>; // in the order of `ribbonAlignments`

    // Copies `source`. If `source` is an EditableRibbon whose knots have moved, call its RecalculateLength first.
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

// A baked ribbon with smooth curves.
class InertRibbon : public BakedRibbon<InertSplineKnot> {
    DESCRIBE(InertRibbon, IRibbon, m_knots)
};

// A baked ribbon with polylines instead of curves.
class SegmentedRibbon : public BakedRibbon<SegmentedSplineKnot> {
    DESCRIBE(SegmentedRibbon, IRibbon, m_knots)
};

}
