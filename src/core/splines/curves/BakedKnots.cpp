/*
 * Fills baked knots from the knots of a spline component. Both kinds copy the common values first
 * and then add their own data, a lookup table or polyline points.
 */
#include "core/splines/curves/BakedKnots.h"
#include "core/splines/curves/SegmentedSplineRuntimeComponent.h"

namespace Quovell {

void BakedKnot::CopyFrom(const ISplineKnot& knot) {
    m_transform = knot.Transform();
    m_localControlPointNext = knot.LocalControlPointNext();
    m_localControlPointPrev = knot.LocalControlPointPrev();
    m_length = knot.Length();
    m_metadata = knot.GetMetadata();
}

void InertSplineKnot::Initialise(const SplineRuntimeComponent& source, int knotIndex) {
    const ISplineKnot& knot = source.KnotAt(knotIndex);
    CopyFrom(knot);
    m_tLut.assign(knot.TLUT().begin(), knot.TLUT().end());
}

void SegmentedSplineKnot::Initialise(const SplineRuntimeComponent& source, int knotIndex) {
    const ISplineKnot& knot = source.KnotAt(knotIndex);
    CopyFrom(knot);
    // CopyFrom has to run before this, because it sets m_length, which is passed here.
    m_segmentSplinePoints = SegmentedSplineKnotRuntimeComponent::CalculateSegments(knot, source, m_length);
}

}
