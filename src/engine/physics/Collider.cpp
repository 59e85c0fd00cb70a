#include "engine/physics/Collider.h"
#include "engine/physics/BulletValues.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/RigidBody.h"
#include <BulletCollision/CollisionDispatch/btCollisionObject.h>
#include <BulletCollision/CollisionShapes/btCollisionShape.h>

namespace engine {

REGISTER_TYPE(Collider);

// Returns false for a shape that is infinite or extremely large. Faulty content can make one, and it would break
// Bullet's search tree.
static bool FitsIntoTheWorld(const btCollisionShape& shape, const btTransform& place) {
    constexpr float farthest = 1e6f;
    btVector3 min, max;
    shape.getAabb(place, min, max);
    const Vector3 low = FromBullet(min), high = FromBullet(max);
    return glm::all(glm::greaterThanEqual(low, Vector3(-farthest))) &&
           glm::all(glm::lessThanEqual(high, Vector3(farthest)));
}

Collider::Collider() = default;
Collider::~Collider() = default;

Bounds Collider::WorldBounds() const {
    const Object& object = GetObject();
    Bounds bounds = TurnedBounds(object.Rotation(), object.Scale());
    bounds.centre += object.ToWorld(m_centre);
    return bounds;
}

void Collider::OnDisable() { Withdraw(); }

void Collider::NoteChanged() {
    if (Active() && !std::exchange(m_awaitsPush, true)) Shared<PhysicsWorld>().AwaitPush(*this);
}

void Collider::Reshape() {
    m_shapeIsStale = true;
    NoteChanged();
}

void Collider::Push() {
    m_awaitsPush = false;
    if (!Active()) return;
    const Object& object = GetObject();
    const Vector3 centre = TransformPoint(object.LocalToWorld(), m_centre), scale = object.Scale();
    if (m_shapeIsStale || !AboutEqual(scale, m_shapeScale)) {
        Withdraw();
        m_shape = MakeShape(scale);
        m_shapeScale = scale;
        m_shapeIsStale = false;
    }
    const btTransform place = ToBullet(centre, object.Rotation());
    if (!m_shape || !FitsIntoTheWorld(*m_shape, place)) return Withdraw();

    if (!m_placed) {
        m_placed = std::make_unique<btCollisionObject>();
        m_placed->setUserPointer(static_cast<Component*>(this));
        // Bullet multiplies the friction of two touching objects. With 1 here, only the other object's friction counts.
        m_placed->setFriction(1);
        m_placed->setRestitution(1);
        m_placed->setActivationState(ISLAND_SLEEPING);
    }
    m_placed->setCollisionShape(m_shape.get());
    m_placed->setWorldTransform(place);
    JoinBody(centre);
    Shared<PhysicsWorld>().Place(*m_placed);
}

void Collider::JoinBody(Vector3 centre) {
    Ref<RigidBody> body =
        Shared<PhysicsWorld>().HasBodies() && !m_trigger ? GetObject().FindAbove<RigidBody>() : nullptr;
    if (body && !body->m_free) body = {};
    if (body != m_body) {
        Withdraw(); // ends the contacts that the collider has had so far
        m_body = body;
        if (body) body->TakeApart();
    }
    if (!body) return;

    const Quaternion toBody = Inverse(body->GetObject().Rotation());
    const Vector3 place = toBody * (centre - body->Position());
    const Quaternion turn = toBody * GetObject().Rotation();
    // If the collider has moved relative to the body, remove the body from the simulation. The next physics step builds
    // it again. Ignore small differences: far from the world's origin, they are rounding errors.
    if (Distance(place, m_placeInBody) > 0.01f || Angle(turn, m_turnInBody) > 0.5f) body->TakeApart();
    if (body->m_simulated) return;
    m_placeInBody = place;
    m_turnInBody = turn;
}

void Collider::Withdraw() {
    if (m_placed && m_placed->getBroadphaseHandle()) Shared<PhysicsWorld>().Remove(*m_placed);
    if (const Ref<RigidBody> body = std::exchange(m_body, {})) body->TakeApart();
}

}
