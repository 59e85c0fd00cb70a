#pragma once
#include "core/Engine.h"

class Spline;

// One point of a Spline, on a child of the spline's object. Its up axis is the banking there.
class SplineKnot : public Component {
public:
    // What the spline has found out about the way from this knot to the next. The last knot has only the directions.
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

    // Never measured, or moved since while it is switched on.
    bool IsDirty() const;
    // Switches it off too, so that it is not watched any longer.
    void ClearDirtyFlag();

protected:
    void OnDestroy() override;

private:
    Measures m_measures;
    std::optional<Vector3> m_lastCleanPosition;

    DESCRIBE(SplineKnot, Component)
};
