#pragma once
#include "core/splines/curves/EditableKnot.h"
#include "core/splines/ribbon/IRibbon.h"

namespace Quovell {

class EditableRibbon;
class RibbonKnot;

// The left, centre or right point of a RibbonKnot. The left curve of the ribbon goes through the left points of all
// knots, the right curve through the right points.
class RibbonSubKnot final : public EditableKnot {
public:
    RibbonSubKnot(RibbonKnot& parent, RibbonAlignment alignment);

    RibbonAlignment Alignment() const { return m_alignment; }
    Ref<RibbonKnot> Parent() const { return m_parent; }
    Vector3 LocalOffset() const;
    void SetLocalOffset(Vector3 offset) { m_localOffset = offset; }
    // Saves the point's current offset from the ribbon's centre line. The saved offset is used while
    // RibbonKnot::OverrideSubKnotOffset() is true.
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

// A knot of an EditableRibbon. The object of the knot is a child of the ribbon's object.
class RibbonKnot : public Component {
public:
    Ref<EditableRibbon> GetRibbon() const;
    RibbonSubKnot& GetSubKnot(RibbonAlignment alignment) {
        return *GetSubKnots()[GetCacheIndexFromAlignment(alignment)];
    }
    RibbonSubKnot& operator[](RibbonAlignment alignment) { return GetSubKnot(alignment); }
    std::array<RibbonSubKnot*, 3> GetSubKnots() { return {&m_mainSubKnot, &m_rightSubKnot, &m_leftSubKnot}; }
    const MetadataGroups& GetMetadata() const { return m_metadata; }

    // If true, the left and right point of this knot have their own distances from the centre. If false, the ribbon's
    // width defines the distances.
    bool OverrideSubKnotOffset() const { return m_overrideSubKnotOffset; }
    void SetOverrideSubKnotOffset(bool own) { m_overrideSubKnotOffset = own; }
    // If true, the left, centre and right curve each have their own control points at this knot. If false, all three
    // use those of the centre curve.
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

// A ribbon whose knots are scene objects. After moving knots, call KnotsUpdated to update the length of the ribbon.
class EditableRibbon : public IRibbon {
public:
    std::vector<Ref<RibbonKnot>>& Knots() { return m_knots; }
    int KnotCount() const override { return int(m_knots.size()); }
    const RibbonSubKnot& KnotAt(int knotIndex, RibbonAlignment alignment) const override;
    // Returns null if the ribbon has no knots. Throws if it has knots, but none with this index.
    const RibbonSubKnot* GetKnot(int knotIndex, RibbonAlignment alignment) const override {
        return m_knots.empty() ? nullptr : &KnotAt(knotIndex, alignment);
    }
    // Logs an error and returns -1 if the knot belongs to another ribbon.
    int GetKnotIndex(RibbonKnot& knot) const;
    bool ContainsKnot(RibbonKnot& knot) const { return Centre().ContainsKnot(knot[RibbonAlignment::Center]); }
    Ref<RibbonKnot> GetKnotBefore(RibbonKnot& knot) const { return Neighbour(knot, -1); }
    Ref<RibbonKnot> GetKnotAfter(RibbonKnot& knot) const { return Neighbour(knot, 1); }

    float GetSplineOffset(RibbonAlignment alignment) const;
    void SetWidths(float left, float right);

    void Initialise();
    bool AreKnotsLengthDirty(RibbonAlignment alignment) const;
    void RecalculateLength(bool force);
    // Recalculates the length of the ribbon and notifies the listeners. Does neither if the ribbon is inactive.
    void KnotsUpdated() override;

private:
    Ref<RibbonKnot> Neighbour(RibbonKnot& knot, int step) const;

    std::vector<Ref<RibbonKnot>> m_knots;
    float m_leftSplineWidth = 1, m_rightSplineWidth = 1;

    DESCRIBE(EditableRibbon, IRibbon, m_knots, m_leftSplineWidth, m_rightSplineWidth)
};

}
