/*
 * Keeps the lengths, bounds and rotations of a spline consistent with knots that are separate
 * scene objects. A knot finds its spline through its parent object, and the spline reaches its
 * knots through m_knots. After a change, KnotsUpdated measures the knots, turns them, measures
 * again and then notifies the listeners.
 */
#include "core/splines/spline/EditableSpline.h"
#include "core/logging/QVOutput.h"

namespace Quovell {

REGISTER_TYPE(SplineKnot);
REGISTER_TYPE(EditableSpline);

Ref<EditableSpline> SplineKnot::GetEditableSpline() const {
    const Ref<Object> parent = GetObject().Parent();
    return parent ? parent->Find<EditableSpline>() : nullptr;
}

LightweightTransform SplineKnot::Transform() const {
    return {GetObject().LocalPosition(), GetObject().LocalRotation()};
}

void SplineKnot::RecalculateLength() {
    // The knot's parent must have an EditableSpline, because the result is dereferenced without a
    // check.
    const EditableSpline& spline = *GetEditableSpline();
    MeasureOn(spline, spline.LUTCount());
}

int EditableSpline::GetKnotIndex(const SplineKnot& knot) const {
    // Ownership depends on the parent object, not on m_knots. A knot without a parent has no owner
    // and also ends in the error below.
    const Ref<EditableSpline> owner = knot.GetEditableSpline();
    if (owner == *this) return ISpline::GetKnotIndex(knot);
    QVOutput::LogError("Knot {0} is part of spline {1} not us {2}", knot.ToText(), owner ? owner->ToText() : "",
                       ToText());
    return -1;
}

void EditableSpline::Initialise() {
    for (const Ref<SplineKnot>& knot : m_knots) knot->Initialise(m_lutCount);
}

bool EditableSpline::AreKnotsLengthDirty() const {
    return std::ranges::any_of(m_knots, [](const Ref<SplineKnot>& knot) { return knot->IsLengthDirty(); });
}

void EditableSpline::RecalculateLength(bool force) {
    PooledList<EditableKnot*> knots;
    for (const Ref<SplineKnot>& knot : m_knots) knots.push_back(&*knot);
    EditableKnot::RecalculateKnotsLength(knots, force);
    // The boxes of the segments depend on the old shape, so drop them once the knots are measured.
    ClearKnotBounds();
    m_boundingBox = RecalculateBounds();
}

void EditableSpline::KnotsUpdated() {
    if (!IsActive()) return;
    // Recalculate the lengths first, because TurnKnots uses them.
    RecalculateLength(/*force=*/true);
    TurnKnots();
    // Recalculate the length again, because TurnKnots has moved the control points of the knots.
    RecalculateLength(/*force=*/true);
    // Notify last, so that listeners see the final lengths and rotations.
    ISpline::KnotsUpdated();
}

void EditableSpline::TurnKnots() {
    const int last = KnotCount() - 1;
    for (int index = 0; index <= last && last > 0; ++index) {
        // No segment starts at the last knot, so use the end of the segment before it. With four
        // knots, knot 3 uses {2, 1}. A single knot has no direction, and the loop skips it.
        const KnotT place = index < last ? KnotT{index, 0} : KnotT{last - 1, 1};
        const Quaternion along = GetLocalTransformFromKnotT(place).Orientation();
        Object& knot = m_knots[index]->GetObject();
        // Leave a knot alone if it already has this rotation.
        if (!AboutEqual(knot.LocalRotation(), along)) knot.SetLocalRotation(along);
    }
}

}
