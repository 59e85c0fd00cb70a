#pragma once
#include "core/Engine.h"

namespace VessaEngineExtensions {

// Measures the velocity of an object in every fixed step.
class TransformTracker : public Tracked {
public:
    TransformTracker() = default;
    // With a higher smoothingFactor, SmoothedVelocity() changes more slowly. 0 means no smoothing.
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
