#pragma once
#include "core/Engine.h"

class Spline;

// One point of a Spline, on a child of the spline's object. The up axis of the child sets the banking of the spline.
class SplineKnot : public Component {
public:
    // Measurements of the spline from this knot to the next one. For the last knot, the lengths are 0.
    struct Measures {
        float length = 0;
        float worldDistanceToNextKnot = 0;
        Vector3 towardsNextKnot{0}, tangent{0};
    };

    Ref<Spline> GetSpline() const;
    Vector3 Position() const { return GetObject().Position(); }
    Vector3 Up() const { return GetObject().Up(); }

    float Length() const { return m_measures.length; }
    float WorldDistanceToNextKnot() const { return m_measures.worldDistanceToNextKnot; }
    Vector3 TowardsNextKnot() const { return m_measures.towardsNextKnot; }
    Vector3 Tangent() const { return m_measures.tangent; }
    void SetMeasures(const Measures& measures) { m_measures = measures; }

    // True if the spline's length must be measured again, because this knot is new or has moved. A disabled knot
    // doesn't notice when it is moved.
    bool IsDirty() const;
    // Call this after measuring the spline's length.
    void ClearDirtyFlag();

protected:
    void OnDestroy() override;

private:
    Measures m_measures;
    std::optional<Vector3> m_lastCleanPosition;

    DESCRIBE(SplineKnot, Component)
};
