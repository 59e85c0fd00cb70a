/*
 * Answers overlap, sweep and ray queries against Bullet's world and passes layer and step calls on
 * to the shared PhysicsWorld. A query with usable input first pushes the waiting collider changes.
 * Bullet's search tree then proposes objects by bounding box, Candidates keeps the colliders on
 * the wanted layers, and an exact test on each one decides whether it is a hit. Distances come
 * from a direction of length 1, so the queries normalise it before they search.
 */
#include "engine/physics/Physics.h"
#include "engine/physics/BulletValues.h"
#include "engine/physics/PhysicsWorld.h"
#include <btBulletDynamicsCommon.h>

namespace engine::Physics {
namespace {

// Caps the length of rays and sweeps. The default distance of CastRay() is infinity, which would
// give an end point that isn't finite.
constexpr float longestWay = 100'000;

// Receives the objects that Bullet's search finds, and calls `visit` for each collider on one of the layers.
template <class Visit> struct Candidates : btBroadphaseRayCallback {
    Candidates(LayerMask mask, Visit visitor) : layers(mask), visit(visitor) {}

    bool process(const btBroadphaseProxy* proxy) override {
        auto& placed = *static_cast<btCollisionObject*>(proxy->m_clientObject);
        // This is null for the Bullet body of a RigidBody. Its colliders are still found, because
        // each is also placed in the world as an object of its own.
        Collider* collider = PhysicsWorld::ColliderOf(placed);
        if (collider && layers.Has(collider->GetObject().Layer())) visit(*collider, placed);
        return true;
    }

    LayerMask layers;
    Visit visit;
};

// Pushes first, so that a query sees colliders where they are now, even if no physics step has run
// since they moved.
btDiscreteDynamicsWorld& PushedSimulation() {
    PushTransforms();
    return Shared<PhysicsWorld>().Simulation();
}

// Calls `visit` for each collider whose bounding box is hit by a box that moves along the ray. `extents` is half the
// size of the moving box. The ray's direction must have length 1.
template <class Visit> void ForEachAlong(const Ray& ray, float length, Vector3 extents, LayerMask layers, Visit visit) {
    Candidates candidates(layers, visit);
    for (int axis = 0; axis < 3; ++axis) {
        // An axis along which the ray doesn't move gets a huge number instead of a division by
        // zero. The direction (0, -1, 0) gives the inverses (huge, -1, huge) and the signs 0, 1,
        // 0.
        candidates.m_rayDirectionInverse[axis] = ray.direction[axis] == 0 ? BT_LARGE_FLOAT : 1 / ray.direction[axis];
        candidates.m_signs[axis] = ray.direction[axis] < 0;
    }
    // Bullet counts this in multiples of the direction, so it equals a distance only because the
    // direction has length 1.
    candidates.m_lambda_max = length;
    PushedSimulation().getBroadphase()->rayTest(ToBullet(ray.origin), ToBullet(ray.PointAt(length)), candidates,
                                                ToBullet(-extents), ToBullet(extents));
}

// Returns the distance at which the ray hits a box. Most colliders are boxes, and this is more exact and many times
// faster than Bullet's own ray test.
std::optional<float> DistanceToBox(const Ray& ray, const btBoxShape& box, const btTransform& place) {
    // Moves the ray into the box's space, where the box is aligned with the axes. The vector times
    // the matrix applies the inverse rotation without the translation. The direction keeps its
    // length, so the result is also a distance in the world.
    const Ray local{FromBullet(place.invXform(ToBullet(ray.origin))),
                    FromBullet(ToBullet(ray.direction) * place.getBasis())};
    return Bounds{{}, FromBullet(box.getHalfExtentsWithMargin())}.Raycast(local);
}

std::optional<float> DistanceTo(const Ray& ray, float length, btCollisionObject& placed) {
    const btCollisionShape& shape = *placed.getCollisionShape();
    if (shape.getShapeType() == BOX_SHAPE_PROXYTYPE)
        return DistanceToBox(ray, static_cast<const btBoxShape&>(shape), placed.getWorldTransform());

    // Bullet's error grows with the length of the ray, so test only the part of the ray near the collider.
    const Bounds bounds = BoundsOf(placed);
    // With a collider 50 ahead and a reach of 2.1, only the part from 47.9 to 52.1 is tested. If
    // the collider is 5 behind the origin, start is 0 and end is -2.9, so there is no hit.
    const float middle = Dot(bounds.centre - ray.origin, ray.direction), reach = Length(bounds.extents) + 0.1f;
    const float start = std::max(0.0f, middle - reach), end = std::min(length, middle + reach);
    if (end <= start) return {};

    const btTransform from = ToBullet(ray.PointAt(start), noRotation), to = ToBullet(ray.PointAt(end), noRotation);
    btCollisionWorld::ClosestRayResultCallback result(from.getOrigin(), to.getOrigin());
    btCollisionWorld::rayTestSingle(from, to, &placed, &shape, placed.getWorldTransform(), result);
    if (!result.hasHit()) return {};
    // The fraction refers to the shortened part, not to the whole ray: 0.5 between 47.9 and 52.1
    // means a distance of 50.
    return Lerp(start, end, result.m_closestHitFraction);
}

// Calls `take` for each hit, in no particular order. `take` returns the maximum distance for further hits.
template <class Take> void ForEachRayHit(Ray ray, float length, LayerMask layers, const Take& take) {
    ray.direction = Normalised(ray.direction);
    length = std::min(length, longestWay);
    // Written as a negation so that a length that is NaN is rejected too.
    if (IsZero(ray.direction) || !(length > 0)) return;
    // The lambda shares `length`, so each accepted hit can shorten the ray for the candidates
    // after it. The tree search itself keeps the full length, which is why distances are compared
    // again here. Once `take` has returned 0, no further hit can pass.
    ForEachAlong(ray, length, {}, layers, [&](Collider& collider, btCollisionObject& placed) {
        const std::optional<float> distance = DistanceTo(ray, length, placed);
        if (!distance || *distance <= 0 || *distance > length) return;
        length = std::min(length, take(Hit{collider, *distance, ray.PointAt(*distance)}));
    });
}

struct PillShape {
    // For a = (0, 0, 0), b = (0, 2, 0) and radius 0.5, the centre is (0, 1, 0) and the half size
    // is (0.5, 1.5, 0.5). Bullet's capsule stands along the y axis, hence the rotation from up,
    // and its height of 2 leaves out the round ends.
    explicit PillShape(const Pill& pill)
        : bounds((pill.a + pill.b) / 2.0f, glm::abs(pill.b - pill.a) / 2.0f + pill.radius),
          rotation(FromToRotation(Direction::up, pill.b - pill.a)), shape(pill.radius, Distance(pill.a, pill.b)) {}

    btTransform MovedBy(Vector3 way) const { return ToBullet(bounds.centre + way, rotation); }

    Bounds bounds;
    Quaternion rotation;
    btCapsuleShape shape;
};

struct OverlapResult : btCollisionWorld::ContactResultCallback {
    btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper*, int, int,
                             const btCollisionObjectWrapper*, int, int) override {
        // Bullet may also report points where the shapes are merely close. Their distance is
        // positive, so they don't count.
        overlaps |= point.getDistance() <= 0;
        return 0;
    }

    bool overlaps = false;
};

}

bool LayersMeet(int a, int b) { return LayersMetBy(a).Has(b); }
void SetLayersMeet(int a, int b, bool meet) { Shared<PhysicsWorld>().SetLayersMeet(a, b, meet); }
LayerMask LayersMetBy(int layer) { return Shared<PhysicsWorld>().LayersMetBy(layer); }

void PushTransforms() { Shared<PhysicsWorld>().Push(); }
void Step(float seconds) { Shared<PhysicsWorld>().StepByHand(seconds); }

int Overlap(const Pill& pill, std::span<Ref<Collider>> found, LayerMask layers) {
    btDiscreteDynamicsWorld& simulation = PushedSimulation();
    PillShape asked(pill);
    btCollisionObject probe;
    // The probe never joins the simulation. The pair test needs only its shape and transform.
    probe.setCollisionShape(&asked.shape);
    probe.setWorldTransform(asked.MovedBy({}));

    std::size_t count = 0;
    // The box search uses just the process() function of Candidates, so the ray fields stay unset.
    Candidates candidates(layers, [&](Collider& collider, btCollisionObject& placed) {
        if (count == found.size()) return;
        OverlapResult result;
        simulation.contactPairTest(&probe, &placed, result);
        if (result.overlaps) found[count++] = collider;
    });
    simulation.getBroadphase()->aabbTest(ToBullet(asked.bounds.Min()), ToBullet(asked.bounds.Max()), candidates);
    return int(count);
}

int Cast(const Pill& pill, Vector3 direction, float distance, std::span<Hit> hits, LayerMask layers) {
    direction = Normalised(direction);
    distance = std::min(distance, longestWay);
    if (IsZero(direction) || !(distance > 0)) return 0;
    const PillShape asked(pill);
    const btTransform from = asked.MovedBy({}), to = asked.MovedBy(direction * distance);

    std::size_t count = 0;
    // Each collider gets a fresh result, so a near hit doesn't hide those behind it.
    const auto test = [&](Collider& collider, btCollisionObject& placed) {
        if (count == hits.size()) return;
        btCollisionWorld::ClosestConvexResultCallback result(from.getOrigin(), to.getOrigin());
        btCollisionWorld::objectQuerySingle(&asked.shape, from, to, &placed, placed.getCollisionShape(),
                                            placed.getWorldTransform(), result, 0);
        // The fraction covers the whole movement: 0.25 of a distance of 10 is 2.5.
        if (result.hasHit())
            hits[count++] = {collider, result.m_closestHitFraction * distance, FromBullet(result.m_hitPointWorld)};
    };
    ForEachAlong({asked.bounds.centre, direction}, distance, asked.bounds.extents, layers, test);
    return int(count);
}

int CastRay(const Ray& ray, std::span<Hit> hits, float distance, LayerMask layers) {
    std::size_t count = 0;
    ForEachRayHit(ray, distance, layers, [&](const Hit& hit) {
        if (count < hits.size()) hits[count++] = hit;
        // Infinity leaves the ray as long as it was, and 0 ends the search once `hits` is full.
        return count < hits.size() ? infinity : 0;
    });
    return int(count);
}

std::optional<Hit> TestLine(Vector3 from, Vector3 to, LayerMask layers) {
    std::optional<Hit> nearest;
    // Each hit cuts the ray to its own distance, so the last one accepted is the nearest. Of hits
    // at 8, 3 and 5, the first two are taken in turn and 5 is rejected. If both points are equal,
    // the result is nullopt.
    ForEachRayHit({from, to - from}, Distance(from, to), layers, [&](const Hit& hit) {
        nearest = hit;
        return hit.distance;
    });
    return nearest;
}

}
