#pragma once
#include "engine/maths/Bounds.h"
#include "engine/scene/Object.h"
#include "engine/scene/WorldSettings.h"
#include <memory>

class btCollisionObject;
class btDiscreteDynamicsWorld;

namespace engine {

class Collider;
class RigidBody;

// Bullet's world with all that keeps it in step with the scenes. There is one, Shared; the game uses Physics.h.
// Every collider stands in it alone, for queries. Those of a moving body bump into nothing there: the body does, with
// one shape that is put together from theirs.
class PhysicsWorld : public Tracked {
public:
    PhysicsWorld();
    ~PhysicsWorld() override;

    btDiscreteDynamicsWorld& Simulation();
    static Collider* ColliderOf(const btCollisionObject& placed); // none for a body

    LayerMask LayersMetBy(int layer) const { return layer >= 0 && layer < 32 ? m_meets[layer] : LayerMask(); }
    void SetLayersMeet(int a, int b, bool meet);

    void Push();
    void StepByHand(float seconds);

    // For colliders.
    void AwaitPush(Collider& collider) { m_changed.push_back(collider); }
    void Place(btCollisionObject& placed); // where its transform says
    void Remove(btCollisionObject& placed);
    bool HasBodies() const { return !m_bodies.empty(); }

    // For bodies that move freely.
    void Add(RigidBody& body);
    void Remove(RigidBody& body);

private:
    struct Parts;
    class Dispatcher;
    struct Touch {
        bool operator==(const Touch&) const = default;
        Ref<Object> a, b;
    };

    static Object& ObjectOf(const btCollisionObject& placed);
    static bool IsSolid(const btCollisionObject& placed);
    void FixedStep();
    void Step(float seconds);
    void TellContacts();
    void WakeAround(const btCollisionObject& placed);
    void Rebalance();

    std::unique_ptr<Parts> m_parts;
    std::array<LayerMask, 32> m_meets;
    std::vector<Ref<Collider>> m_changed;
    std::vector<RigidBody*> m_bodies; // they sign off when they are disabled
    PooledList<Touch> m_touches, m_formerTouches;
    int m_arrivals = 0; // in the tree of boxes, since it was balanced
    std::optional<int> m_frameOfHandStep;
};

}
