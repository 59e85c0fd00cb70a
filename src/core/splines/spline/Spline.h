#pragma once
#include "core/splines/spline/BakedSplines.h"
#include "core/splines/spline/EditableSpline.h"

namespace Quovell {

ENUMERATION(SplineVariantType, Editable, Inert, Segmented)

// Refers to a spline that can exist in three forms: as an EditableSpline, an InertSpline and a SegmentedSpline.
// SetSpline chooses the form that is used.
class Spline : public Component {
public:
    Ref<ISpline> GetSpline() const;
    // Returns the first ISpline on the object of this component or below it. If there is none, creates an
    // EditableSpline.
    ISpline& InitialiseSpline();
    // Replaces the active spline by `spline`. The old spline notifies its OnSplineTypeChanged listeners, so that they
    // can switch to the new spline.
    void SetSpline(Ref<ISpline> spline);

private:
    Ref<EditableSpline> m_editableSpline;
    Ref<InertSpline> m_inertSpline;
    Ref<SegmentedSpline> m_segmentedSpline;
    SplineVariantType m_activeSplineType = SplineVariantType::Editable;

    DESCRIBE(Spline, Component, m_editableSpline, m_inertSpline, m_segmentedSpline, m_activeSplineType)
};

}
