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

// Keeps Bullet's simulation in step with the scenes. Used only in this folder: the game uses Physics.h.
class PhysicsWorld : public Tracked {
public:
    PhysicsWorld();
    ~PhysicsWorld() override;

    btDiscreteDynamicsWorld& Simulation();
    // Returns null if `placed` belongs to a RigidBody, which can have several colliders.
    static Collider* ColliderOf(const btCollisionObject& placed);

    LayerMask LayersMetBy(int layer) const { return layer >= 0 && layer < 32 ? m_meets[layer] : LayerMask(); }
    void SetLayersMeet(int a, int b, bool meet);

    void Push();
    void StepByHand(float seconds);

    void AwaitPush(Collider& collider) { m_changed.push_back(collider); }
    void Place(btCollisionObject& placed); // adds the object, or moves it to its new transform
    void Remove(btCollisionObject& placed);
    bool HasBodies() const { return !m_bodies.empty(); }

    // Adds a body that is moved by physics, not by code.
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
    std::vector<RigidBody*> m_bodies; // each removes itself when it is disabled
    PooledList<Touch> m_touches, m_formerTouches;
    int m_arrivals = 0; // boxes added to Bullet's search tree since the last Rebalance()
    std::optional<int> m_frameOfHandStep;
};

}
