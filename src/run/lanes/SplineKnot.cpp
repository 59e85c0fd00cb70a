/*
 * Tells a spline when one of its knots has moved or is destroyed. Movement is judged by local
 * position, so moving the whole spline doesn't make its knots dirty.
 */
#include "run/lanes/SplineKnot.h"
#include "run/lanes/Spline.h"

REGISTER_TYPE(SplineKnot);

Ref<Spline> SplineKnot::GetSpline() const {
    const Ref<Object> parent = GetObject().Parent();
    return parent ? parent->Find<Spline>() : nullptr;
}

bool SplineKnot::IsDirty() const {
    return !m_lastCleanPosition || (Enabled() && !AboutEqual(*m_lastCleanPosition, GetObject().LocalPosition()));
}

void SplineKnot::ClearDirtyFlag() {
    m_lastCleanPosition = GetObject().LocalPosition();
    // IsDirty() now ignores movement until the knot is enabled again.
    SetEnabled(false);
}

void SplineKnot::OnDestroy() {
    if (const Ref<Spline> spline = GetSpline()) spline->OnKnotDestruction(*this);
}
