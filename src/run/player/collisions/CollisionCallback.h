#pragma once
#include "core/Engine.h"
#include "engine/physics/RigidBody.h"

// Calls a callback when the rigid body on the same object hits something. Used for lost rings, which bounce off the
// track.
class CollisionCallback : public Component, public ContactListener {
public:
    using CollisionResult = Callback<void(const Contact&)>;

    void SetCollisionEnter(CollisionResult callback) { m_collisionEnterResult = callback; }
    void OnContact(const Contact& contact) override { m_collisionEnterResult(contact); }

private:
    CollisionResult m_collisionEnterResult;

    DESCRIBE(CollisionCallback, Component)
};
