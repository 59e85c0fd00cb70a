#pragma once
#include "engine/maths/Bounds.h"

class btCollisionObject;
class btTransform;
class btVector3;

// Conversions between our types and those of the Bullet library. Used only in this folder. Coordinates are not
// mirrored, because physics works in the same way in our left-handed world.
namespace engine {

btVector3 ToBullet(Vector3 vector);
btTransform ToBullet(Vector3 position, Quaternion rotation);
Vector3 FromBullet(const btVector3& vector);
Quaternion RotationOf(const btTransform& transform);
// Returns the bounding box, in world space, with which Bullet searches for possible collisions.
Bounds BoundsOf(const btCollisionObject& placed);

}
