#pragma once
#include "engine/scene/Object.h"
#include <memory>

class btCompoundShape;
class btRigidBody;

namespace engine {

// What an object has begun to touch.
struct Contact {
    Ref<Object> other;
    int layer = 0; // the other's
};

// For components that want to hear when a solid contact of their object begins. They hear it after the step.
class ContactListener {
public:
    virtual void OnContact(const Contact& contact) = 0;

protected:
    ~ContactListener() = default;
};

// Moves its object by gravity, pushes and contacts. The solid colliders on and below the object are its shape; it meets
// what the object's layer meets, and turns about the object's origin. Moving the object places the body.
class RigidBody : public Component {
public:
    RigidBody();
    ~RigidBody() override;

    float Mass() const { return m_mass; }
    bool IsKinematic() const { return m_kinematic; } // only code moves it
    void SetKinematic(bool kinematic) { Change(m_kinematic, kinematic); }
    bool HasGravity() const { return m_gravity; }
    void SetGravity(bool gravity) { Change(m_gravity, gravity); }
    bool RotationFrozen() const { return m_frozenRotation; }
    void SetRotationFrozen(bool frozen) { Change(m_frozenRotation, frozen); }

    Vector3 Position() const { return GetObject().Position(); }
    void SetPosition(const Vector3& position) { GetObject().SetPosition(position); }
    const Vector3& Velocity() const { return m_velocity; }
    void SetVelocity(const Vector3& velocity);
    const Vector3& AngularVelocity() const { return m_angularVelocity; } // radians a second
    void SetAngularVelocity(const Vector3& velocity);

    // These count at once,
    void AddVelocity(const Vector3& change) { SetVelocity(m_velocity + change); }
    void AddImpulse(const Vector3& impulse) { AddVelocity(impulse / SafeMass()); }
    void AddTorqueImpulse(const Vector3& impulse);
    // and this for the next step only.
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
    void TakeApart(); // it is put together again before the next step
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
    bool m_free = false; // active and not kinematic
    bool m_placedByCode = true;

    DESCRIBE(RigidBody, Component, m_mass, m_kinematic, m_gravity, m_frozenRotation, m_bounce, m_friction)
};

}
