#pragma once
#include "engine/physics/Collider.h"
#include "engine/scene/WorldSettings.h"

namespace engine {

// Where a ray or a cast shape meets a collider.
struct Hit {
    Object& GetObject() const { return collider->GetObject(); }

    Ref<Collider> collider;
    float distance = 0; // along the way
    Vector3 point;
};

// Two end points with a radius around the line between them; a sphere, if they are the same.
struct Pill {
    static Pill Sphere(Vector3 centre, float radius) { return {centre, centre, radius}; }

    Vector3 a, b;
    float radius = 0;
};

namespace Physics {

// Which layers meet. It starts as the world's settings say, holds both ways, and counts for bodies at once.
bool LayersMeet(int a, int b);
void SetLayersMeet(int a, int b, bool meet);
LayerMask LayersMetBy(int layer);

// Brings what has moved since the last push up to date. Steps and queries begin with it.
void PushTransforms();
// Moves the bodies on. The world then leaves out its own steps in the next frame.
void Step(float seconds);

// Queries see the enabled colliders of active objects, triggers too. They fill the caller's array from its start, in
// no order, drop what does not fit, and answer with the count. Directions may have any length; one of 0 hits nothing.
// What a cast or a ray starts in may be left out.
int Overlap(const Pill& pill, std::span<Ref<Collider>> found, LayerMask layers = LayerMask::All());
int Cast(const Pill& pill, Vector3 direction, float distance, std::span<Hit> hits, LayerMask layers = LayerMask::All());
int CastRay(const Ray& ray, std::span<Hit> hits, float distance = infinity, LayerMask layers = LayerMask::All());
// The hit that is nearest to `from`.
std::optional<Hit> TestLine(Vector3 from, Vector3 to, LayerMask layers = LayerMask::All());

}

}
