/*
 * Builds the Bullet shape and the bounds of a box from its size and scale.
 */
#include "engine/physics/BoxCollider.h"
#include "engine/physics/BulletValues.h"
#include <BulletCollision/CollisionShapes/btBoxShape.h>

namespace engine {

REGISTER_TYPE(BoxCollider);
DOWNLOADABLE(BoxCollider);

std::unique_ptr<btCollisionShape> BoxCollider::MakeShape(Vector3 scale) {
    // Bullet takes half extents: size 2 at scale 3 gives 3. Mirrored scales count as positive.
    return std::make_unique<btBoxShape>(ToBullet(glm::max(glm::abs(m_size * scale) / 2.0f, smallestExtent)));
}

Bounds BoxCollider::TurnedBounds(Quaternion rotation, Vector3 scale) const {
    return Bounds::FromSize({}, glm::abs(m_size)).Transformed(MakeMatrix({}, rotation, scale));
}

}
