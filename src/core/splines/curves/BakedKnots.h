#pragma once
#include "core/splines/curves/SplineRuntimeComponent.h"

namespace Quovell {

// A knot as plain data, without an object in the scene.
struct BakedKnot : ISplineKnot {
    LightweightTransform Transform() const override { return m_transform; }
    const MetadataGroups& GetMetadata() const override { return m_metadata; }
    Vector3 LocalControlPointNext() const override { return m_localControlPointNext; }
    Vector3 LocalControlPointPrev() const override { return m_localControlPointPrev; }
    float Length() const override { return m_length; }

    LightweightTransform m_transform;
    Vector3 m_localControlPointNext = Direction::forward, m_localControlPointPrev = Direction::back;
    float m_length = 0;
    MetadataGroups m_metadata;

    DESCRIBE(BakedKnot, void, m_transform, m_localControlPointNext, m_localControlPointPrev, m_length, m_metadata)

protected:
    void CopyFrom(const ISplineKnot& knot);
};

// A baked knot that is joined to the next knot by a smooth curve, not by a polyline.
struct InertSplineKnot final : BakedKnot {
    static constexpr bool isSegmented = false;

    void Initialise(const SplineRuntimeComponent& source, int knotIndex);
    std::span<const float> TLUT() const override { return m_tLut; }

    std::vector<float> m_tLut;

    DESCRIBE(InertSplineKnot, BakedKnot, m_tLut)
};

// A baked knot that is joined to the next knot by a polyline, not by a smooth curve.
struct SegmentedSplineKnot final : BakedKnot {
    static constexpr bool isSegmented = true;

    void Initialise(const SplineRuntimeComponent& source, int knotIndex);
    std::span<const SegmentSplinePoint> SegmentSplinePoints() const override { return m_segmentSplinePoints; }

    std::vector<SegmentSplinePoint> m_segmentSplinePoints;

    DESCRIBE(SegmentedSplineKnot, BakedKnot, m_segmentSplinePoints)
};

}
