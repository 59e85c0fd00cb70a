#pragma once
#include "engine/scene/Object.h"
#include <memory>

class btCompoundShape;
class btRigidBody;

namespace engine {

// Tells a ContactListener which other object has begun to touch the listener's object.
struct Contact {
    Ref<Object> other;
    int layer = 0;
};

// Base of components that react when their object starts to touch a solid object. OnContact() is called after the
// physics step.
class ContactListener {
public:
    virtual void OnContact(const Contact& contact) = 0;

protected:
    ~ContactListener() = default;
};

// Moves its object by gravity, impulses and collisions. The body's shape consists of the solid colliders on and below
// the object. The object's layer decides what the body collides with.
// Code may still move the object: the body follows.
class RigidBody : public Component {
public:
    RigidBody();
    ~RigidBody() override;

    bool IsKinematic() const { return m_kinematic; } // moved only by code, not by physics
    void SetKinematic(bool kinematic) { Change(m_kinematic, kinematic); }
    void SetGravity(bool gravity) { Change(m_gravity, gravity); }
    void SetRotationFrozen(bool frozen) { Change(m_frozenRotation, frozen); }

    Vector3 Position() const { return GetObject().Position(); }
    void SetPosition(const Vector3& position) { GetObject().SetPosition(position); }
    const Vector3& Velocity() const { return m_velocity; }
    void SetVelocity(const Vector3& velocity);
    const Vector3& AngularVelocity() const { return m_angularVelocity; } // in radians per second
    void SetAngularVelocity(const Vector3& velocity);

    void AddVelocity(const Vector3& change) { SetVelocity(m_velocity + change); }
    void AddImpulse(const Vector3& impulse) { AddVelocity(impulse / SafeMass()); }
    void AddTorqueImpulse(const Vector3& impulse);
    // Accelerates the body in the next physics step only.
    void Accelerate(const Vector3& acceleration);

protected:
    void OnEnable() override { SetFree(!m_kinematic); }
    void OnDisable() override;
    void OnMoved() override { m_placedByCode = true; }
    void OnValuesWritten() override;

private:
    friend class Collider;
    friend class PhysicsWorld;

    void Change(bool& flag, bool value);
    float SafeMass() const { return std::max(m_mass, 0.0001f); }
    void SetFree(bool free);
    void TakeApart(); // removes the body from Bullet until the next step, which rebuilds it
    void Assemble();
    void Prepare();
    void NotePlaceAsKnown();
    void Wake();
    bool IsAwake() const;
    void BeforeStep();
    void AfterStep();

    float m_mass = 1;
    bool m_kinematic = false, m_gravity = true, m_frozenRotation = false;
    float m_bounce = 0, m_friction = 0.6f;

    Vector3 m_velocity, m_angularVelocity, m_acceleration;
    std::unique_ptr<btCompoundShape> m_shape;
    std::unique_ptr<btRigidBody> m_simulated;
    bool m_free = false; // true if physics moves this body: it is active and not kinematic
    bool m_placedByCode = true;

    DESCRIBE(RigidBody, Component, m_mass, m_kinematic, m_gravity, m_frozenRotation, m_bounce, m_friction)
};

}
