/*
 * Builds the Bullet shape and the bounds of a capsule from its scaled radius and straight part.
 */
#include "engine/physics/CapsuleCollider.h"
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>

namespace engine {

REGISTER_TYPE(CapsuleCollider);
DOWNLOADABLE(CapsuleCollider);

std::unique_ptr<btCollisionShape> CapsuleCollider::MakeShape(Vector3 scale) {
    return std::make_unique<btCapsuleShape>(std::max(ScaledRadius(scale), smallestExtent), StraightLength(scale));
}

Bounds CapsuleCollider::TurnedBounds(Quaternion rotation, Vector3 scale) const {
    // The box around the turned middle line, widened by the radius on all sides.
    return {{}, glm::abs(rotation * Direction::up) * (StraightLength(scale) / 2) + ScaledRadius(scale)};
}

float CapsuleCollider::ScaledRadius(Vector3 scale) const {
    return m_radius * std::max(std::abs(scale.x), std::abs(scale.z));
}

float CapsuleCollider::StraightLength(Vector3 scale) const {
    // Height 2 and radius 0.5 leave 1. A capsule too short for its radius becomes a ball.
    return std::max(0.0f, m_height * std::abs(scale.y) - 2 * ScaledRadius(scale));
}

}
