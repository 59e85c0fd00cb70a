#pragma once
#include "core/splines/curves/EditableKnot.h"
#include "core/splines/spline/ISpline.h"

namespace Quovell {

class EditableSpline;

// A knot of an EditableSpline. The object of the knot is a child of the spline's object.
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

// A spline whose knots are scene objects. After moving knots, call KnotsUpdated to update the length of the spline.
class EditableSpline : public ISpline {
public:
    std::vector<Ref<SplineKnot>>& Knots() { return m_knots; }
    int KnotCount() const override { return int(m_knots.size()); }
    const ISplineKnot& KnotAt(int knotIndex) const override { return *m_knots.at(knotIndex); }
    // Logs an error and returns -1 if the knot belongs to another spline.
    int GetKnotIndex(const SplineKnot& knot) const;

    void Initialise();
    bool AreKnotsLengthDirty() const;
    void RecalculateLength(bool force);
    // Recalculates the length of the spline, and turns each knot to look along the curve without changing its roll.
    // Does nothing if the spline is inactive.
    void KnotsUpdated() override;

private:
    void TurnKnots();

    std::vector<Ref<SplineKnot>> m_knots;

    DESCRIBE(EditableSpline, ISpline, m_knots)
};

}
