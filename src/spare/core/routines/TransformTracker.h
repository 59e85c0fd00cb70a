#pragma once
#include "core/Engine.h"

namespace VessaEngineExtensions {

// Measures how fast an object moves, in every fixed step, for as long as the owner runs its routines.
class TransformTracker : public Tracked {
public:
    TransformTracker() = default;
    // The factor is the weight of the past against 1 for the newest step.
    TransformTracker(Object& toTrack, Component& owner, float smoothingFactor);

    bool IsValid() const { return bool(m_toTrack); }
    const Vector3& AccurateVelocity() const { return m_accurateVelocity; }
    const Vector3& SmoothedVelocity() const { return m_smoothedVelocity; }

private:
    Routine Track();

    Ref<Object> m_toTrack;
    float m_smoothingFactor = 0;
    Vector3 m_accurateVelocity{0}, m_smoothedVelocity{0};
};

}
