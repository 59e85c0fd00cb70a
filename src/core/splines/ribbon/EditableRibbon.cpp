/*
 * Derives the three curves of a ribbon from knots that are scene objects. A RibbonKnot finds its
 * ribbon through its parent object, and its sub-knots take their positions from the knot's
 * transform plus an offset. After a change, RibbonKnot::KnotUpdated leads to
 * EditableRibbon::KnotsUpdated, which measures the sub-knots again, drops cached knot bounds,
 * renews the bounding box and then tells the listeners.
 */
#include "core/splines/ribbon/EditableRibbon.h"
#include "core/logging/QVOutput.h"
#include "core/splines/ribbon/RibbonRuntimeComponent.h"

namespace Quovell {

REGISTER_TYPE(RibbonKnot);
REGISTER_TYPE(EditableRibbon);

RibbonSubKnot::RibbonSubKnot(RibbonKnot& parent, RibbonAlignment alignment)
    : m_parent(parent), m_alignment(alignment) {}

Vector3 RibbonSubKnot::LocalOffset() const {
    if (m_alignment == RibbonAlignment::Center || m_parent->OverrideSubKnotOffset()) return m_localOffset;
    return Direction::right * m_parent->GetRibbon()->GetSplineOffset(m_alignment);
}

// Changes something only for a side point whose override is off, since LocalOffset otherwise
// returns m_localOffset itself. Calling this before the override is turned on keeps the point
// where it is.
void RibbonSubKnot::SetWidth() {
    if (m_parent->GetRibbon()) m_localOffset = LocalOffset();
}

LightweightTransform RibbonSubKnot::Transform() const {
    const Object& knot = m_parent->GetObject();
    // The offset turns with the knot but ignores its scale, so scaling a knot does not widen the
    // ribbon.
    return {knot.LocalPosition() + knot.LocalRotation() * LocalOffset(), knot.LocalRotation()};
}

const MetadataGroups& RibbonSubKnot::GetMetadata() const { return m_parent->GetMetadata(); }

const RibbonSubKnot& RibbonSubKnot::HandlesOwner() const {
    return m_parent->OverrideSubKnotHandles() ? *this : m_parent->GetSubKnot(RibbonAlignment::Center);
}

void RibbonSubKnot::RecalculateLength() {
    const EditableRibbon& ribbon = *m_parent->GetRibbon();
    MeasureOn(ribbon[m_alignment], ribbon.LUTCount());
}

Ref<EditableRibbon> RibbonKnot::GetRibbon() const {
    const Ref<Object> parent = GetObject().Parent();
    return parent ? parent->Find<EditableRibbon>() : nullptr;
}

void RibbonKnot::SetWidthOnSubKnots() {
    for (RibbonSubKnot* subKnot : GetSubKnots()) subKnot->SetWidth();
}

void RibbonKnot::KnotUpdated() { GetRibbon()->KnotsUpdated(); }

const RibbonSubKnot& EditableRibbon::KnotAt(int knotIndex, RibbonAlignment alignment) const {
    return m_knots.at(knotIndex)->GetSubKnot(alignment);
}

int EditableRibbon::GetKnotIndex(RibbonKnot& knot) const {
    const Ref<EditableRibbon> owner = knot.GetRibbon();
    if (owner == *this) return Centre().GetKnotIndex(knot[RibbonAlignment::Center]);
    QVOutput::LogError("Knot {0} is part of ribbon {1} not us {2}", knot.ToText(), owner ? owner->ToText() : "",
                       ToText());
    return -1;
}

Ref<RibbonKnot> EditableRibbon::Neighbour(RibbonKnot& knot, int step) const {
    const int index = GetKnotIndex(knot);
    // Asks the centre curve, because this class's own GetKnot throws for a missing index. The
    // result is null before the first knot and after the last.
    return index >= 0 && Centre().GetKnot(index + step) ? m_knots[index + step] : nullptr;
}

float EditableRibbon::GetSplineOffset(RibbonAlignment alignment) const {
    // The order is that of ribbonAlignments: centre, right, left. Offsets count towards the right,
    // so a left width of 2 gives -2.
    return std::array{0.0f, m_rightSplineWidth, -m_leftSplineWidth}[GetCacheIndexFromAlignment(alignment)];
}

void EditableRibbon::SetWidths(float left, float right) {
    m_leftSplineWidth = left;
    m_rightSplineWidth = right;
}

void EditableRibbon::Initialise() {
    // Sub-knots that already have a table keep it, so repeated calls only fill in new knots.
    for (const Ref<RibbonKnot>& knot : m_knots)
        for (RibbonSubKnot* subKnot : knot->GetSubKnots())
            if (subKnot->TLUT().empty()) subKnot->Initialise(m_lutCount);
}

bool EditableRibbon::AreKnotsLengthDirty(RibbonAlignment alignment) const {
    return std::ranges::any_of(m_knots,
                               [&](const Ref<RibbonKnot>& knot) { return (*knot)[alignment].IsLengthDirty(); });
}

void EditableRibbon::RecalculateLength(bool force) {
    for (const RibbonAlignment alignment : ribbonAlignments) {
        PooledList<EditableKnot*> subKnots;
        for (const Ref<RibbonKnot>& knot : m_knots) subKnots.push_back(&knot->GetSubKnot(alignment));
        EditableKnot::RecalculateKnotsLength(subKnots, force);
    }
    ClearKnotSortStorage();
    m_boundingBox = RibbonRuntimeComponent::RecalculateBounds(*this);
}

void EditableRibbon::KnotsUpdated() {
    // An inactive ribbon keeps its old lengths but still drops the cached bounds, which no longer
    // fit the knots.
    if (!IsActive()) return ClearKnotSortStorage();
    RecalculateLength(/*force=*/true);
    BroadcastKnotsUpdated();
}

}
