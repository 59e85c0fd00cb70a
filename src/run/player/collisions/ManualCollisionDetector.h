#pragma once
#include "core/Engine.h"
#include "engine/physics/Physics.h"

namespace engine {
class CapsuleCollider;
class SphereCollider;
}

// Sweeps a collider over the way that it has just come, so that nothing is passed through at any speed, and sorts what
// it meets into new, lasting and ended contacts. The runner has one for both of his colliders.
class ManualCollisionDetector {
public:
    using Colliders = PooledList<Ref<Collider>>;
    // What one query keeps; more hits are dropped.
    static constexpr int arrayBuffer = 10;

    // True if any of the three results holds something.
    bool PerformCollisionDetectionChecks(const CapsuleCollider& capsule, Vector3 movement);
    bool PerformCollisionDetectionChecks(const SphereCollider& sphere, Vector3 movement);
    static LayerMask GetLayerMask(const Collider& collider);

    const Colliders& TriggerEnterResult() const { return m_triggerEnterResults; }
    const Colliders& TriggerStayResult() const { return m_triggerStayResults; }
    const Colliders& TriggerExitResult() const { return m_triggerExitResults; }

private:
    bool Sweep(const Pill& start, Vector3 movement, LayerMask layers);
    void Note(Ref<Collider> collider);
    bool BuildResult();

    Colliders m_triggerEnterResults, m_triggerStayResults, m_triggerExitResults;
    Colliders m_previousFrameCollisionResults, m_multiPassCollisionResults;
};
