#pragma once
#include "core/maths/LightweightTransform.h"
#include "core/splines/metadata/MetadataGroups.h"

namespace Quovell {

// A corner of the polyline that approximates a curve, with the straight piece from this corner to the next. At the last
// corner, the length is 0.
struct SegmentSplinePoint {
    Vector3 m_position, m_normalisedDirection;
    float m_startDotDirection = 0, m_endDotDirection = 0;
    float m_length = 0, m_lengthInverse = 0;

    DESCRIBE(SegmentSplinePoint, void, m_position, m_normalisedDirection, m_startDotDirection, m_endDotDirection,
             m_length, m_lengthInverse)
};

// A knot of a spline, or of one of the three curves of a ribbon. In the names of functions, "Local" means the knot's
// coordinate system, and "World" that of the spline or ribbon.
class ISplineKnot {
public:
    virtual LightweightTransform Transform() const = 0;
    virtual const MetadataGroups& GetMetadata() const = 0;
    virtual Vector3 LocalControlPointNext() const = 0;
    virtual Vector3 LocalControlPointPrev() const = 0;
    // Length of the segment from this knot to the next, or 0 at the last knot.
    virtual float Length() const = 0;
    // Lookup table from distances to curve parameters: entry i belongs to the distance i * Length() / size from the
    // knot. Empty for knots that have SegmentSplinePoints.
    virtual std::span<const float> TLUT() const { return {}; }
    virtual std::span<const SegmentSplinePoint> SegmentSplinePoints() const { return {}; }

    Vector3 Position() const { return Transform().Location(); }
    Vector3 UpVector() const { return Transform().Up(); }
    Vector3 TangentNext() const { return Transform().Orientation() * LocalControlPointNext(); }
    Vector3 TangentPrev() const { return Transform().Orientation() * LocalControlPointPrev(); }
    Vector3 WorldControlPointNext() const { return TransformPositionLocalToWorld(LocalControlPointNext()); }
    Vector3 WorldControlPointPrev() const { return TransformPositionLocalToWorld(LocalControlPointPrev()); }
    float LengthInverse() const { return Length() > 0 ? 1 / Length() : 0; }

    int GetLUTLength() const { return int(TLUT().size()); }
    // Returns 0 before the first entry or if the table is empty, and 1 after the last entry.
    float GetLUTValue(int index) const {
        const std::span<const float> table = TLUT();
        return index < 0 || table.empty() ? 0 : index < std::ssize(table) ? table[index] : 1;
    }
    Vector3 TransformPositionLocalToWorld(Vector3 point) const {
        return Position() + Transform().Orientation() * point;
    }
    Vector3 TransformPositionWorldToLocal(Vector3 point) const {
        return Inverse(Transform().Orientation()) * (point - Position());
    }

protected:
    ~ISplineKnot() = default;
};

}
