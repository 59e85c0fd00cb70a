#pragma once
#include "core/splines/curves/SplineRuntimeComponent.h"

namespace Quovell {

// A knot that can be moved. Base class of SplineKnot and RibbonSubKnot.
class EditableKnot : public ISplineKnot {
public:
    Vector3 LocalControlPointNext() const override { return m_localControlPointNext; }
    Vector3 LocalControlPointPrev() const override { return m_localControlPointPrev; }
    void SetLocalControlPointNext(Vector3 point) { m_localControlPointNext = point; }
    void SetLocalControlPointPrev(Vector3 point) { m_localControlPointPrev = point; }
    void SetWorldControlPointNext(Vector3 point) { m_localControlPointNext = TransformPositionWorldToLocal(point); }
    void SetWorldControlPointPrev(Vector3 point) { m_localControlPointPrev = TransformPositionWorldToLocal(point); }

    float Length() const override { return m_length; }
    std::span<const float> TLUT() const override { return m_tLUT; }
    void Initialise(int lutCount) { m_tLUT.assign(std::max(lutCount, 0) + 1, 0); }

    bool IsLengthDirty() const { return m_lengthDirty; }
    void SetLengthDirty() { m_lengthDirty = true; }
    virtual void RecalculateLength() = 0;

    // Recalculates the length of each segment that starts or ends at a dirty knot, or of every segment if `force` is
    // set. Returns the total length.
    static float RecalculateKnotsLength(std::span<EditableKnot* const> knots, bool force);

protected:
    ~EditableKnot() = default;
    void MeasureOn(const SplineRuntimeComponent& spline, int lutCount);

    Vector3 m_localControlPointNext = Direction::forward, m_localControlPointPrev = Direction::back;
    std::vector<float> m_tLUT;
    float m_length = 0;
    bool m_lengthDirty = true;
};

}
