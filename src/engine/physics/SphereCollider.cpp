/*
 * Builds the Bullet shape and the bounds from the same scaled radius, and only the shape gets a
 * lower limit.
 */
#include "engine/physics/SphereCollider.h"
#include <BulletCollision/CollisionShapes/btSphereShape.h>

namespace engine {

REGISTER_TYPE(SphereCollider);
DOWNLOADABLE(SphereCollider);

std::unique_ptr<btCollisionShape> SphereCollider::MakeShape(Vector3 scale) {
    return std::make_unique<btSphereShape>(std::max(ScaledRadius(scale), smallestExtent));
}

Bounds SphereCollider::TurnedBounds(Quaternion, Vector3 scale) const { return {{}, Vector3(ScaledRadius(scale))}; }

float SphereCollider::ScaledRadius(Vector3 scale) const {
    // Radius 0.5 at scale (1, -3, 2) gives 1.5.
    return m_radius * std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
}

}
