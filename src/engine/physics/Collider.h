#pragma once
#include "engine/maths/Bounds.h"
#include "engine/scene/Object.h"
#include <memory>

class btCollisionObject;
class btCollisionShape;

namespace engine {

class RigidBody;

// The shape of an object for physics: queries find it, and rigid bodies bump into it. Queries also find triggers, but
// bodies pass through them.
class Collider : public Component {
public:
    Collider();
    ~Collider() override;

    bool IsTrigger() const { return m_trigger; }
    void SetTrigger(bool trigger) { Change(m_trigger, trigger); }
    const Vector3& Centre() const { return m_centre; } // in the object's local space
    void SetCentre(const Vector3& centre) { Change(m_centre, centre); }
    // Returns the bounding box along the world's axes. It is correct immediately after a move.
    Bounds WorldBounds() const;

protected:
    void OnEnable() override { NoteChanged(); }
    void OnDisable() override;
    void OnMoved() override { NoteChanged(); }
    void OnValuesWritten() override { Reshape(); }

    static constexpr float smallestExtent = 0.001f;

    // Returns the shape, around the collider's centre. Returns null if the collider takes up no space.
    virtual std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) = 0;
    // Returns the bounding box of the rotated shape, relative to the collider's centre.
    virtual Bounds TurnedBounds(Quaternion rotation, Vector3 scale) const = 0;

    template <class T> void Change(T& field, const T& value) {
        field = value;
        Reshape();
    }

private:
    friend class PhysicsWorld;
    friend class RigidBody;

    void NoteChanged();
    void Reshape();
    void Push();
    void Withdraw();
    void JoinBody(Vector3 centre);

    bool m_trigger = false;
    Vector3 m_centre;

    std::unique_ptr<btCollisionShape> m_shape;
    std::unique_ptr<btCollisionObject> m_placed;
    Vector3 m_shapeScale;
    Ref<RigidBody> m_body; // the rigid body that moves this collider
    Vector3 m_placeInBody;
    Quaternion m_turnInBody;
    bool m_awaitsPush = false, m_shapeIsStale = true;

    DESCRIBE(Collider, Component, m_trigger, m_centre)
};

}
