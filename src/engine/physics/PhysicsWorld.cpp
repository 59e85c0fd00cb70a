#include "engine/physics/PhysicsWorld.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/physics/BulletValues.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/World.h"
#include <algorithm>
#include <btBulletDynamicsCommon.h>

namespace engine {
namespace {

constexpr float touchingGap = 0.01f;

// Makes Bullet use our memory pool, because it allocates whenever a collider is enabled or two objects come close.
[[maybe_unused]] const bool bulletUsesThePool = [] {
    // Each block begins with its size, because Bullet doesn't pass the size when it frees a block.
    static constexpr std::size_t header = 16;
    btAlignedAllocSetCustom(
        [](std::size_t size) -> void* {
            auto* block = static_cast<std::size_t*>(Memory::Take(size + header));
            *block = size + header;
            return reinterpret_cast<std::byte*>(block) + header;
        },
        [](void* memory) {
            void* block = static_cast<std::byte*>(memory) - header;
            Memory::GiveBack(block, *static_cast<std::size_t*>(block));
        });
    return true;
}();

btDefaultCollisionConstructionInfo RoomForFewPairs() {
    btDefaultCollisionConstructionInfo info;
    info.m_defaultMaxPersistentManifoldPoolSize = info.m_defaultMaxCollisionAlgorithmPoolSize = 256;
    return info;
}

bool IsTouching(const btPersistentManifold& manifold) {
    for (int i = 0; i < manifold.getNumContacts(); ++i)
        if (manifold.getContactPoint(i).getDistance() < touchingGap) return true;
    return false;
}

void Tell(Ref<Object> object, Ref<Object> other) {
    if (!object || !other) return;
    const Contact contact{other, other->Layer()};
    for (const Ref<ContactListener>& listener : object->FindAll<ContactListener>()) {
        try {
            if (listener) listener->OnContact(contact);
        } catch (...) {
            LogCaught("OnContact");
        }
    }
}

}

// Checks in each step which layers collide, because an object's layer may change at any time.
class PhysicsWorld::Dispatcher : public btCollisionDispatcher {
public:
    using btCollisionDispatcher::btCollisionDispatcher;

    bool needsCollision(const btCollisionObject* a, const btCollisionObject* b) override {
        return btCollisionDispatcher::needsCollision(a, b) && IsSolid(*a) && IsSolid(*b) &&
               Shared<PhysicsWorld>().LayersMetBy(ObjectOf(*a).Layer()).Has(ObjectOf(*b).Layer());
    }
};

// Reserves memory for many bodies at once, such as exploding enemies, so that the solver needn't allocate during a run.
struct RoomySolver : btSequentialImpulseConstraintSolver {
    static constexpr int bodies = 64, contacts = 256;
    RoomySolver() {
        m_tmpSolverBodyPool.reserve(bodies);
        m_tmpSolverContactConstraintPool.reserve(contacts);
        m_tmpSolverContactFrictionConstraintPool.reserve(contacts);
    }
};

struct PhysicsWorld::Parts {
    btDefaultCollisionConfiguration configuration{RoomForFewPairs()};
    Dispatcher dispatcher{&configuration};
    btDbvtBroadphase boxes;
    RoomySolver solver;
    btDiscreteDynamicsWorld simulation{&dispatcher, &boxes, &solver, &configuration};
};

PhysicsWorld::PhysicsWorld() : m_parts(std::make_unique<Parts>()) {
    m_parts->boxes.m_deferedcollide = true; // look for colliding pairs once in each step, not at each move
    Simulation().setForceUpdateAllAabbs(false);
    const WorldSettings& settings = Shared<WorldSettings>();
    for (const WorldSettings::Layer& layer : settings.layers)
        for (const std::string& other : layer.touches) SetLayersMeet(layer.number, settings.FindLayer(other), true);
    World::During(Stage::Physics, Bind<&PhysicsWorld::FixedStep>(this));
}

PhysicsWorld::~PhysicsWorld() = default;

btDiscreteDynamicsWorld& PhysicsWorld::Simulation() { return m_parts->simulation; }

Collider* PhysicsWorld::ColliderOf(const btCollisionObject& placed) {
    return btRigidBody::upcast(&placed) ? nullptr
                                        : static_cast<Collider*>(static_cast<Component*>(placed.getUserPointer()));
}

Object& PhysicsWorld::ObjectOf(const btCollisionObject& placed) {
    return static_cast<Component*>(placed.getUserPointer())->GetObject();
}

bool PhysicsWorld::IsSolid(const btCollisionObject& placed) {
    const Collider* collider = ColliderOf(placed);
    // Triggers are not solid. Nor are colliders that belong to a RigidBody (`m_body`), which collides in their place.
    return !collider || (!collider->m_trigger && !collider->m_body);
}

void PhysicsWorld::SetLayersMeet(int a, int b, bool meet) {
    if (!LayerMask::All().Has(a) || !LayerMask::All().Has(b) || m_meets[a].Has(b) == meet) return;
    m_meets[a].Set(b, meet);
    m_meets[b].Set(a, meet);
    // End the contacts of all rigid bodies: some may be between objects on layers that no longer collide.
    for (RigidBody* body : m_bodies) body->TakeApart();
}

void PhysicsWorld::Push() {
    for (const Ref<Collider>& collider : m_changed)
        if (collider) collider->Push();
    m_changed.clear();
    if (m_arrivals > 32 + Simulation().getNumCollisionObjects() / 4) Rebalance();
}

// Rebuilds Bullet's search tree. The track is added piece by piece in one direction, which makes the tree deep and
// slow.
void PhysicsWorld::Rebalance() {
    for (btDbvt& tree : m_parts->boxes.m_sets) tree.optimizeTopDown(2);
    m_arrivals = 0;
}

void PhysicsWorld::Place(btCollisionObject& placed) {
    if (placed.getBroadphaseHandle()) {
        const Bounds former = BoundsOf(placed);
        WakeAround(placed);
        Simulation().updateSingleAabb(&placed);
        if (!former.Intersects(BoundsOf(placed))) ++m_arrivals;
    } else {
        Simulation().addCollisionObject(&placed, btBroadphaseProxy::StaticFilter, ~btBroadphaseProxy::StaticFilter);
        ++m_arrivals;
    }
    WakeAround(placed);
}

void PhysicsWorld::Remove(btCollisionObject& placed) {
    WakeAround(placed);
    Simulation().removeCollisionObject(&placed);
}

void PhysicsWorld::WakeAround(const btCollisionObject& placed) {
    if (!HasBodies() || !IsSolid(placed)) return;
    const Bounds bounds = BoundsOf(placed);
    for (RigidBody* body : m_bodies)
        if (body->m_simulated && BoundsOf(*body->m_simulated).Intersects(bounds)) body->Wake();
}

void PhysicsWorld::Add(RigidBody& body) { m_bodies.push_back(&body); }

void PhysicsWorld::Remove(RigidBody& body) {
    std::erase(m_bodies, &body);
    std::erase_if(m_touches,
                  [&](const Touch& touch) { return touch.a == body.GetObject() || touch.b == body.GetObject(); });
}

void PhysicsWorld::FixedStep() {
    if (m_frameOfHandStep == Clock::Frame() - 1) Push();
    else Step(Clock::FixedStep());
}

void PhysicsWorld::StepByHand(float seconds) {
    m_frameOfHandStep = Clock::Frame();
    Step(seconds);
}

void PhysicsWorld::Step(float seconds) {
    Push();
    if (!(seconds > 0) || std::ranges::none_of(m_bodies, &RigidBody::IsAwake)) return;
    for (RigidBody* body : m_bodies) body->BeforeStep();
    Simulation().stepSimulation(seconds, 0);
    for (RigidBody* body : m_bodies) body->AfterStep();
    TellContacts();
}

void PhysicsWorld::TellContacts() {
    std::swap(m_touches, m_formerTouches);
    m_touches.clear();
    PooledList<Touch> begun;
    for (int i = 0; i < m_parts->dispatcher.getNumManifolds(); ++i) {
        const btPersistentManifold& manifold = *m_parts->dispatcher.getManifoldByIndexInternal(i);
        Touch touch{ObjectOf(*manifold.getBody0()), ObjectOf(*manifold.getBody1())};
        if (touch.b->InstanceId() < touch.a->InstanceId()) std::swap(touch.a, touch.b);
        if (!IsTouching(manifold) || std::ranges::count(m_touches, touch) > 0) continue;
        m_touches.push_back(touch);
        if (std::ranges::count(m_formerTouches, touch) == 0) begun.push_back(touch);
    }
    for (const Touch& touch : begun) {
        Tell(touch.a, touch.b);
        Tell(touch.b, touch.a);
    }
}

}
