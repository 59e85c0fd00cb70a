/*
 * Converts vectors, rotations and bounds between the engine's types and Bullet's.
 */
#include "engine/physics/BulletValues.h"
#include <BulletCollision/BroadphaseCollision/btBroadphaseProxy.h>
#include <BulletCollision/CollisionDispatch/btCollisionObject.h>

namespace engine {

btVector3 ToBullet(Vector3 vector) { return {vector.x, vector.y, vector.z}; }

btTransform ToBullet(Vector3 position, Quaternion rotation) {
    // Only a quaternion of length 1 is a pure rotation.
    const Quaternion unit = Normalised(rotation);
    return btTransform(btQuaternion(unit.x, unit.y, unit.z, unit.w), ToBullet(position));
}

Vector3 FromBullet(const btVector3& vector) { return {vector.x(), vector.y(), vector.z()}; }

Quaternion RotationOf(const btTransform& transform) {
    const btQuaternion rotation = transform.getRotation();
    // Bullet's constructor takes w last, ours takes it first.
    return {rotation.w(), rotation.x(), rotation.y(), rotation.z()};
}

Bounds BoundsOf(const btCollisionObject& placed) {
    // Bullet assigns this handle when the object is added to a world, so it must be in one.
    const btBroadphaseProxy& proxy = *placed.getBroadphaseHandle();
    return Bounds::FromMinMax(FromBullet(proxy.m_aabbMin), FromBullet(proxy.m_aabbMax));
}

}
