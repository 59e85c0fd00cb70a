#pragma once
#include "core/maths/LightweightTransform.h"
#include "core/splines/metadata/MetadataGroups.h"

namespace Quovell {

// A corner of the polyline that stands for a curve, with the straight piece that starts there. The last has none.
struct SegmentSplinePoint {
    Vector3 m_position, m_normalisedDirection;
    float m_startDotDirection = 0, m_endDotDirection = 0;
    float m_length = 0, m_lengthInverse = 0;

    DESCRIBE(SegmentSplinePoint, void, m_position, m_normalisedDirection, m_startDotDirection, m_endDotDirection,
             m_length, m_lengthInverse)
};

// A knot of a spline, or of one of a ribbon's three. "Local" control points are seen from the knot; all else lies in
// the space of the spline's object, the "World" control points too.
class ISplineKnot {
public:
    virtual LightweightTransform Transform() const = 0;
    virtual const MetadataGroups& GetMetadata() const = 0;
    virtual Vector3 LocalControlPointNext() const = 0;
    virtual Vector3 LocalControlPointPrev() const = 0;
    // Of the segment that starts here; 0 at the last knot.
    virtual float Length() const = 0;
    // Entry j of n is the curve's parameter at j / n of the length. A segmented knot has the polyline instead.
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
    // 0 before the table and without one, 1 behind it.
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
