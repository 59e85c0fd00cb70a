#include "run/player/collisions/ManualCollisionDetector.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/SphereCollider.h"

namespace {

bool Holds(const ManualCollisionDetector::Colliders& list, const Ref<Collider>& collider) {
    return std::ranges::find(list, collider) != list.end();
}

}

LayerMask ManualCollisionDetector::GetLayerMask(const Collider& collider) {
    return Physics::LayersMetBy(collider.GetObject().Layer());
}

bool ManualCollisionDetector::PerformCollisionDetectionChecks(const CapsuleCollider& capsule, Vector3 movement) {
    const Object& object = capsule.GetObject();
    const Vector3 scale = glm::abs(object.Scale());
    const Vector3 centre = object.ToWorld(capsule.Centre()) - movement;
    // Deliberately don't subtract the radius of the capsule's round ends. With the exact length, the runner would no
    // longer hit some obstacles.
    const Vector3 toTop = object.Up() * (capsule.Height() * scale.y / 2);
    return Sweep({centre + toTop, centre - toTop, capsule.Radius() * std::max(scale.x, scale.z)}, movement,
                 GetLayerMask(capsule));
}

bool ManualCollisionDetector::PerformCollisionDetectionChecks(const SphereCollider& sphere, Vector3 movement) {
    const Vector3 centre = sphere.GetObject().ToWorld(sphere.Centre()) - movement;
    return Sweep(Pill::Sphere(centre, sphere.Radius()), movement, GetLayerMask(sphere));
}

bool ManualCollisionDetector::Sweep(const Pill& start, Vector3 movement, LayerMask layers) {
    if (!IsZero(movement)) {
        std::array<Hit, arrayBuffer> hits;
        const int count = Physics::Cast(start, movement, Length(movement), hits, layers);
        for (const Hit& hit : std::span(hits).first(count)) Note(hit.collider);
    }
    // Look separately for colliders that already overlap, because Physics::Cast() doesn't find them.
    std::array<Ref<Collider>, arrayBuffer> overlaps;
    const int count = Physics::Overlap(start, overlaps, layers);
    for (const Ref<Collider>& collider : std::span(overlaps).first(count)) Note(collider);
    return BuildResult();
}

void ManualCollisionDetector::Note(Ref<Collider> collider) {
    if (!Holds(m_multiPassCollisionResults, collider)) m_multiPassCollisionResults.push_back(collider);
}

bool ManualCollisionDetector::BuildResult() {
    m_triggerEnterResults.clear();
    m_triggerStayResults.clear();
    m_triggerExitResults.clear();
    for (const Ref<Collider>& collider : m_multiPassCollisionResults)
        (Holds(m_previousFrameCollisionResults, collider) ? m_triggerStayResults : m_triggerEnterResults)
            .push_back(collider);
    for (const Ref<Collider>& collider : m_previousFrameCollisionResults)
        if (collider && !Holds(m_multiPassCollisionResults, collider)) m_triggerExitResults.push_back(collider);

    std::swap(m_previousFrameCollisionResults, m_multiPassCollisionResults);
    m_multiPassCollisionResults.clear();
    return !m_previousFrameCollisionResults.empty() || !m_triggerExitResults.empty();
}
