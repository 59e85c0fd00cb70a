/*
 * Lets Bullet move an object while the component is active and not kinematic. The velocities live
 * here: BeforeStep() copies them into the Bullet body and AfterStep() reads them back together
 * with the new pose. The Bullet body is disposable: changes to the values or colliders take it
 * apart, and Prepare() builds it again when it is next needed. Colliders must be pushed before
 * that, because Assemble() uses the shapes and places they recorded.
 */
#include "engine/physics/RigidBody.h"
#include "engine/physics/BulletValues.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"
#include <btBulletDynamicsCommon.h>

namespace engine {

REGISTER_TYPE(RigidBody);

namespace {
constexpr Vector3 gravity{0, -9.81f, 0};
}

RigidBody::RigidBody() = default;
RigidBody::~RigidBody() = default;

void RigidBody::SetVelocity(const Vector3& velocity) {
    m_velocity = velocity;
    // A sleeping body would not move, and PhysicsWorld skips the step entirely if no body is
    // awake.
    Wake();
}

void RigidBody::SetAngularVelocity(const Vector3& velocity) {
    m_angularVelocity = m_frozenRotation ? Vector3() : velocity;
    Wake();
}

void RigidBody::AddTorqueImpulse(const Vector3& impulse) {
    if (!m_free) return;
    // Must come before Prepare(): pushing a collider can take the body apart, and m_simulated is
    // used below.
    Shared<PhysicsWorld>().Push();
    Prepare();
    // The inverse inertia turns the impulse into a change of velocity: 0.5 times an impulse of 4
    // adds 2. The setter keeps a frozen rotation at zero.
    SetAngularVelocity(m_angularVelocity + FromBullet(m_simulated->getInvInertiaTensorWorld() * ToBullet(impulse)));
}

void RigidBody::Accelerate(const Vector3& acceleration) {
    if (!m_free) return;
    // Adds up until the next step, which uses the sum once and clears it.
    m_acceleration += acceleration;
    Wake();
}

void RigidBody::OnDisable() {
    SetFree(false);
    m_velocity = m_angularVelocity = m_acceleration = {};
}

void RigidBody::OnValuesWritten() {
    // SetFree() does nothing if the state stays the same, so the body is taken apart here to make
    // new values such as the mass take effect.
    TakeApart();
    SetFree(Active() && !m_kinematic);
    if (m_frozenRotation) m_angularVelocity = {};
}

void RigidBody::Change(bool& flag, bool value) {
    if (std::exchange(flag, value) != value) OnValuesWritten();
}

void RigidBody::SetFree(bool free) {
    if (std::exchange(m_free, free) == free) return;
    TakeApart();
    if (free) Shared<PhysicsWorld>().Add(*this);
    else Shared<PhysicsWorld>().Remove(*this);
    // Colliders join only a free body, so they must look for theirs again after this change.
    for (const Ref<Collider>& collider : GetObject().FindAllBelow<Collider>()) collider->NoteChanged();
}

// Removes the body from the simulation before freeing it, and frees the shape last because the
// body points to it. The velocities are kept, so a rebuilt body continues its motion.
void RigidBody::TakeApart() {
    if (m_simulated) Shared<PhysicsWorld>().Simulation().removeRigidBody(m_simulated.get());
    m_simulated.reset();
    m_shape.reset();
}

void RigidBody::Assemble() {
    m_shape = std::make_unique<btCompoundShape>(false);
    // Takes only colliders that have joined this body, not those of another body further down. The
    // compound shape merely points to their shapes, so a collider withdraws, which takes this body
    // apart, before it replaces its shape.
    for (const Ref<Collider>& collider : GetObject().FindAllBelow<Collider>())
        if (collider->m_body.Get() == this && collider->m_shape->isConvex())
            m_shape->addChildShape(ToBullet(collider->m_placeInBody, collider->m_turnInBody), collider->m_shape.get());

    // Without child shapes there is nothing to calculate from, so this stays: a mass of 2 gives
    // (2, 2, 2).
    btVector3 inertia = btVector3(1, 1, 1) * SafeMass();
    if (m_shape->getNumChildShapes() > 0) m_shape->calculateLocalInertia(SafeMass(), inertia);
    btRigidBody::btRigidBodyConstructionInfo info(SafeMass(), nullptr, m_shape.get(), inertia);
    info.m_startWorldTransform = ToBullet(Position(), GetObject().Rotation());
    info.m_friction = m_friction;
    info.m_restitution = m_bounce;
    info.m_angularDamping = 0.05f;
    info.m_linearSleepingThreshold = info.m_angularSleepingThreshold = 0.1f;

    m_simulated = std::make_unique<btRigidBody>(info);
    // PhysicsWorld casts this pointer back to Component*, so it must be stored as exactly that
    // type.
    m_simulated->setUserPointer(static_cast<Component*>(this));
    m_simulated->setAngularFactor(m_frozenRotation ? 0 : 1);
    Shared<PhysicsWorld>().Simulation().addRigidBody(m_simulated.get());
}

// Creates the Bullet body if there is none. If the object has been moved since the last physics step, moves the body to
// the object's position.
void RigidBody::Prepare() {
    if (!m_simulated) Assemble();
    if (!m_placedByCode) return;
    m_simulated->setCenterOfMassTransform(ToBullet(Position(), GetObject().Rotation()));
    Wake();
    NotePlaceAsKnown();
}

void RigidBody::NotePlaceAsKnown() {
    // The result isn't needed. But without this call, the engine wouldn't call OnMoved() when the object moves next.
    GetObject().LocalToWorld();
    m_placedByCode = false;
}

void RigidBody::Wake() {
    if (m_simulated) m_simulated->activate();
}

// A body that isn't built yet counts as awake. Otherwise the step that builds it could be skipped.
bool RigidBody::IsAwake() const { return !m_simulated || m_placedByCode || m_simulated->isActive(); }

void RigidBody::BeforeStep() {
    Prepare();
    m_simulated->setLinearVelocity(ToBullet(m_velocity));
    m_simulated->setAngularVelocity(ToBullet(m_angularVelocity));
    // Accelerating by (0, 9.81, 0) cancels gravity for this one step.
    m_simulated->setGravity(ToBullet(std::exchange(m_acceleration, {}) + (m_gravity ? gravity : Vector3())));
}

void RigidBody::AfterStep() {
    m_velocity = FromBullet(m_simulated->getLinearVelocity());
    m_angularVelocity = FromBullet(m_simulated->getAngularVelocity());
    // A sleeping body hasn't moved, so its object is left alone.
    if (!m_simulated->isActive()) return;
    const btTransform& place = m_simulated->getWorldTransform();
    GetObject().SetPose(FromBullet(place.getOrigin()), RotationOf(place));
    // Must follow SetPose(), so that the pose from physics isn't taken for a move by code.
    NotePlaceAsKnown();
}

}
