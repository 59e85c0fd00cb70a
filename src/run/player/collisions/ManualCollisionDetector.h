#pragma once
#include "core/Engine.h"
#include "engine/physics/Physics.h"

namespace engine {
class CapsuleCollider;
class SphereCollider;
}

// Finds the colliders that the runner touches, and sorts them into new, lasting and ended contacts. Checks the whole
// last movement, so that nothing is missed at high speed.
class ManualCollisionDetector {
public:
    using Colliders = PooledList<Ref<Collider>>;
    // Maximum number of hits per query. Further hits are ignored.
    static constexpr int arrayBuffer = 10;

    // Returns false if there are no contacts.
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
