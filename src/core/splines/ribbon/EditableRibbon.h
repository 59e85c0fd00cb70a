#pragma once
#include "core/splines/curves/EditableKnot.h"
#include "core/splines/ribbon/IRibbon.h"

namespace Quovell {

class EditableRibbon;
class RibbonKnot;

// Where one of a ribbon's three curves passes a knot. Those of the sides stand off by the ribbon's widths and share the
// centre's control points, unless their knot says otherwise.
class RibbonSubKnot final : public EditableKnot {
public:
    RibbonSubKnot(RibbonKnot& parent, RibbonAlignment alignment);

    RibbonAlignment Alignment() const { return m_alignment; }
    Ref<RibbonKnot> Parent() const { return m_parent; }
    Vector3 LocalOffset() const;
    void SetLocalOffset(Vector3 offset) { m_localOffset = offset; }
    // Stores the present offset, for an override to start from.
    void SetWidth();

    LightweightTransform Transform() const override;
    const MetadataGroups& GetMetadata() const override;
    Vector3 LocalControlPointNext() const override { return HandlesOwner().m_localControlPointNext; }
    Vector3 LocalControlPointPrev() const override { return HandlesOwner().m_localControlPointPrev; }
    void RecalculateLength() override;

private:
    const RibbonSubKnot& HandlesOwner() const;

    Ref<RibbonKnot> m_parent;
    RibbonAlignment m_alignment;
    Vector3 m_localOffset;

    DESCRIBE(RibbonSubKnot, void, m_parent, m_localOffset, m_localControlPointNext, m_localControlPointPrev, m_tLUT,
             m_length, m_lengthDirty)
};

// A knot on a child of its ribbon's object.
class RibbonKnot : public Component {
public:
    Ref<EditableRibbon> GetRibbon() const;
    RibbonSubKnot& GetSubKnot(RibbonAlignment alignment) {
        return *GetSubKnots()[GetCacheIndexFromAlignment(alignment)];
    }
    RibbonSubKnot& operator[](RibbonAlignment alignment) { return GetSubKnot(alignment); }
    std::array<RibbonSubKnot*, 3> GetSubKnots() { return {&m_mainSubKnot, &m_rightSubKnot, &m_leftSubKnot}; }
    const MetadataGroups& GetMetadata() const { return m_metadata; }

    bool OverrideSubKnotOffset() const { return m_overrideSubKnotOffset; }
    void SetOverrideSubKnotOffset(bool own) { m_overrideSubKnotOffset = own; }
    bool OverrideSubKnotHandles() const { return m_overrideSubKnotHandles; }
    void SetOverrideSubKnotHandles(bool own) { m_overrideSubKnotHandles = own; }
    void SetWidthOnSubKnots();
    void KnotUpdated();

private:
    bool m_overrideSubKnotOffset = false, m_overrideSubKnotHandles = false;
    RibbonSubKnot m_mainSubKnot{*this, RibbonAlignment::Center};
    RibbonSubKnot m_leftSubKnot{*this, RibbonAlignment::Left}, m_rightSubKnot{*this, RibbonAlignment::Right};
    MetadataGroups m_metadata;

    DESCRIBE(RibbonKnot, Component, m_overrideSubKnotOffset, m_overrideSubKnotHandles, m_mainSubKnot, m_leftSubKnot,
             m_rightSubKnot, m_metadata)
};

// A ribbon whose knots are objects. Whoever moves them calls KnotsUpdated: it never measures by itself.
class EditableRibbon : public IRibbon {
public:
    std::vector<Ref<RibbonKnot>>& Knots() { return m_knots; }
    int KnotCount() const override { return int(m_knots.size()); }
    const RibbonSubKnot& KnotAt(int knotIndex, RibbonAlignment alignment) const override;
    // Asking for the knot of another ribbon is an error.
    int GetKnotIndex(RibbonKnot& knot) const;
    bool ContainsKnot(RibbonKnot& knot) const { return Centre().ContainsKnot(knot[RibbonAlignment::Center]); }
    Ref<RibbonKnot> GetKnotBefore(RibbonKnot& knot) const { return Neighbour(knot, -1); }
    Ref<RibbonKnot> GetKnotAfter(RibbonKnot& knot) const { return Neighbour(knot, 1); }

    float GetSplineOffset(RibbonAlignment alignment) const;
    void SetWidths(float left, float right);

    void Initialise();
    bool AreKnotsLengthDirty(RibbonAlignment alignment) const;
    void RecalculateLength(bool force);
    // An inactive ribbon keeps its lengths, and tells nobody.
    void KnotsUpdated() override;

private:
    Ref<RibbonKnot> Neighbour(RibbonKnot& knot, int step) const;

    std::vector<Ref<RibbonKnot>> m_knots;
    float m_leftSplineWidth = 1, m_rightSplineWidth = 1;

    DESCRIBE(EditableRibbon, IRibbon, m_knots, m_leftSplineWidth, m_rightSplineWidth)
};

}
