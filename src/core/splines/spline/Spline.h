#pragma once
#include "core/splines/spline/BakedSplines.h"
#include "core/splines/spline/EditableSpline.h"

namespace Quovell {

ENUMERATION(SplineVariantType, Editable, Inert, Segmented)

// Holds the variants of one spline, and knows which of them counts. Content calls it "Quovell.Spline".
class Spline : public Component {
public:
    Ref<ISpline> GetSpline() const;
    // The first variant on or below its object; else a new editable one.
    ISpline& InitialiseSpline();
    // The variant that counted before is told of it.
    void SetSpline(Ref<ISpline> spline);

private:
    Ref<EditableSpline> m_editableSpline;
    Ref<InertSpline> m_inertSpline;
    Ref<SegmentedSpline> m_segmentedSpline;
    SplineVariantType m_activeSplineType = SplineVariantType::Editable;

    DESCRIBE(Spline, Component, m_editableSpline, m_inertSpline, m_segmentedSpline, m_activeSplineType)
};

}
