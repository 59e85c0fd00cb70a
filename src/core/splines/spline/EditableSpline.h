#pragma once
#include "core/splines/curves/EditableKnot.h"
#include "core/splines/spline/ISpline.h"

namespace Quovell {

class EditableSpline;

// A knot on a child of its spline's object.
class SplineKnot : public Component, public EditableKnot {
public:
    Ref<EditableSpline> GetEditableSpline() const;
    LightweightTransform Transform() const override;
    const MetadataGroups& GetMetadata() const override { return m_metadata; }
    void RecalculateLength() override;

private:
    MetadataGroups m_metadata;

    DESCRIBE(SplineKnot, Component, m_localControlPointNext, m_localControlPointPrev, m_tLUT, m_length, m_metadata,
             m_lengthDirty)
};

// A spline whose knots are objects. Whoever moves them calls KnotsUpdated: it never measures by itself.
class EditableSpline : public ISpline {
public:
    std::vector<Ref<SplineKnot>>& Knots() { return m_knots; }
    int KnotCount() const override { return int(m_knots.size()); }
    const ISplineKnot& KnotAt(int knotIndex) const override { return *m_knots.at(knotIndex); }
    // Asking for the knot of another spline is an error.
    int GetKnotIndex(const SplineKnot& knot) const;

    void Initialise();
    bool AreKnotsLengthDirty() const;
    void RecalculateLength(bool force);
    // Also turns each knot to look along the curve; it keeps its roll. An inactive spline does nothing.
    void KnotsUpdated() override;

private:
    void TurnKnots();

    std::vector<Ref<SplineKnot>> m_knots;

    DESCRIBE(EditableSpline, ISpline, m_knots)
};

}
