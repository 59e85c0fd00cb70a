#pragma once
#include "core/Engine.h"
#include "engine/physics/RigidBody.h"

// Passes it on when the body on its object bumps into something: lost rings bounce by it.
class CollisionCallback : public Component, public ContactListener {
public:
    using CollisionResult = Callback<void(const Contact&)>;

    void SetCollisionEnter(CollisionResult callback) { m_collisionEnterResult = callback; }
    void OnContact(const Contact& contact) override { m_collisionEnterResult(contact); }

private:
    CollisionResult m_collisionEnterResult;

    DESCRIBE(CollisionCallback, Component)
};
