/*
 * Gives callers one place to ask for a spline, whichever of its three forms is in use. Each form
 * has its own field, and m_activeSplineType decides which field GetSpline reads. SetSpline updates
 * both before it notifies the former spline.
 */
#include "core/splines/spline/Spline.h"
#include "core/logging/QVOutput.h"

namespace Quovell {

REGISTER_TYPE(Spline);

// The result is empty if the field of the active type has not been filled.
Ref<ISpline> Spline::GetSpline() const {
    switch (m_activeSplineType) {
    case SplineVariantType::Editable: return m_editableSpline;
    case SplineVariantType::Inert: return m_inertSpline;
    case SplineVariantType::Segmented: return m_segmentedSpline;
    }
    throw std::out_of_range("m_activeSplineType");
}

ISpline& Spline::InitialiseSpline() {
    if (const Ref<ISpline> existing = GetObject().FindBelow<ISpline>()) return *existing;
    m_editableSpline = Object::Make(Name() + "_Spline", GetObject()).Add<EditableSpline>();
    return *m_editableSpline;
}

void Spline::SetSpline(Ref<ISpline> spline) {
    if (!spline) return;
    // Get the former spline first: keepAs may overwrite the very field that holds it.
    const Ref<ISpline> former = GetSpline();
    const auto keepAs = [&]<class Variant>(Ref<Variant>& field, SplineVariantType type) {
        if (!spline.As<Variant>()) return false;
        field = spline.As<Variant>();
        m_activeSplineType = type;
        return true;
    };
    using enum SplineVariantType;
    // keepAs returns true for the form that fits, which ends the chain. The fields of the other
    // forms keep their splines, but GetSpline no longer returns them.
    if (!keepAs(m_editableSpline, Editable) && !keepAs(m_inertSpline, Inert) && !keepAs(m_segmentedSpline, Segmented))
        QVOutput::LogError("Attempting to set unsupported spline type");
    if (former) former->UpdateSplineType(*spline);
}

}
