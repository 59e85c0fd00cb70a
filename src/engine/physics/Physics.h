#pragma once
#include "engine/physics/Collider.h"
#include "engine/scene/WorldSettings.h"

namespace engine {

// The point at which a ray or a moving shape hits a collider.
struct Hit {
    Object& GetObject() const { return collider->GetObject(); }

    Ref<Collider> collider;
    float distance = 0; // from the start of the ray or of the movement
    Vector3 point;
};

// A capsule: the line from a to b with a radius around it. If a and b are equal, it is a sphere.
struct Pill {
    static Pill Sphere(Vector3 centre, float radius) { return {centre, centre, radius}; }

    Vector3 a, b;
    float radius = 0;
};

namespace Physics {

// Returns whether bodies on these two layers collide. This is set in the WorldSettings, and SetLayersMeet() can change
// it.
bool LayersMeet(int a, int b);
void SetLayersMeet(int a, int b, bool meet);
// Returns all layers with which the given layer collides.
LayerMask LayersMetBy(int layer);

// Tells Bullet about all colliders that have moved or changed. Steps and queries do this automatically.
void PushTransforms();
// Simulates this many seconds of physics. The engine then skips its own physics step in the next frame.
void Step(float seconds);

// Finds the enabled colliders, including triggers, that overlap the pill. Writes as many as fit into `found`, in no
// particular order. Returns how many were written.
int Overlap(const Pill& pill, std::span<Ref<Collider>> found, LayerMask layers = LayerMask::All());
// Moves the pill along the direction and writes the hits to `hits`, in no particular order. Returns how many were
// written. Colliders that the pill touches at the start may be missing.
int Cast(const Pill& pill, Vector3 direction, float distance, std::span<Hit> hits, LayerMask layers = LayerMask::All());
// Writes the colliders on the ray to `hits`, in no particular order. Returns how many were written. Colliders that
// contain the ray's origin may be missing.
int CastRay(const Ray& ray, std::span<Hit> hits, float distance = infinity, LayerMask layers = LayerMask::All());
// Returns the hit that is nearest to `from`, or nullopt.
std::optional<Hit> TestLine(Vector3 from, Vector3 to, LayerMask layers = LayerMask::All());

}

}
