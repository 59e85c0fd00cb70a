#pragma once
#include "engine/maths/Bounds.h"

class btCollisionObject;
class btTransform;
class btVector3;

// Between our values and Bullet's, for the sources of this folder. Its sums are the same in a left-handed world.
namespace engine {

btVector3 ToBullet(Vector3 vector);
btTransform ToBullet(Vector3 position, Quaternion rotation);
Vector3 FromBullet(const btVector3& vector);
Quaternion RotationOf(const btTransform& transform);
Bounds BoundsOf(const btCollisionObject& placed); // as the world has them

}
