#pragma once
#include "engine/maths/Bounds.h"
#include "engine/scene/Object.h"
#include <memory>

class btCollisionObject;
class btCollisionShape;

namespace engine {

class RigidBody;

// The room that an object takes, for queries and for bodies to bump into. A trigger is seen by queries only.
class Collider : public Component {
public:
    Collider();
    ~Collider() override;

    bool IsTrigger() const { return m_trigger; }
    void SetTrigger(bool trigger) { Change(m_trigger, trigger); }
    const Vector3& Centre() const { return m_centre; } // in its object's space
    void SetCentre(const Vector3& centre) { Change(m_centre, centre); }
    // Along the world's axes; right at once after a move.
    Bounds WorldBounds() const;

protected:
    void OnEnable() override { NoteChanged(); }
    void OnDisable() override;
    void OnMoved() override { NoteChanged(); }
    void OnValuesWritten() override { Reshape(); }

    static constexpr float smallestExtent = 0.001f;

    // Both around the centre. A collider without a shape takes no room.
    virtual std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) = 0;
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
    Ref<RigidBody> m_body; // the one that moves it
    Vector3 m_placeInBody;
    Quaternion m_turnInBody;
    bool m_awaitsPush = false, m_shapeIsStale = true;

    DESCRIBE(Collider, Component, m_trigger, m_centre)
};

}
