#pragma once
#include "spare/core/splines/tracking/SurfacePhysics.h"

namespace Quovell {

// A surface, and those that it touches. A list of these is a world to move in.
struct ConnectedSurface {
    // Throws for a surface that is no part of the world.
    static SurfacePhysics::Surfaces NeighboursOf(Ref<const ISurface> surface, std::span<const ConnectedSurface> world);

    Ref<const ISurface> surface;
    std::vector<Ref<const ISurface>> neighbours;
};

struct Collision2DInput {
    std::span<const ConnectedSurface> m_world;
    SurfaceLocation m_currentLocation;
};

struct RayHit2DInput {
    SurfacePhysics::Surfaces m_surfaces;
    Ray m_ray;
    float m_distance = 0;
};

// Tells where a point ends up that has to stay on surfaces.
class ICollisionResolver2D {
public:
    virtual ~ICollisionResolver2D() = default;

    virtual SurfaceLocation GetNearestLocationFromWorld(const Collision2DInput& input, Vector3 position) const = 0;
    // The nearest to the ray's end, on a surface that it hits.
    virtual std::optional<SurfaceLocation> GetNearestLocationHitFromWorld(const RayHit2DInput& input) const = 0;
    virtual SurfaceLocation MoveTowardsWorldLocation(const Collision2DInput& input, Vector3 offset) const = 0;
    // By x across the surface and z along it.
    virtual SurfaceLocation MoveTowardsLocalLocation(const Collision2DInput& input, Vector3 offset) const = 0;
};

// Slides along edges, and crosses to a neighbour where one goes on.
class CollisionResolver2D : public ICollisionResolver2D {
public:
    static constexpr float MaxStepSize = 0.2f, CurrentSurfaceDistanceThreshold = 0.001f;

    SurfaceLocation GetNearestLocationFromWorld(const Collision2DInput& input, Vector3 position) const override;
    std::optional<SurfaceLocation> GetNearestLocationHitFromWorld(const RayHit2DInput& input) const override;
    SurfaceLocation MoveTowardsWorldLocation(const Collision2DInput& input, Vector3 offset) const override;
    SurfaceLocation MoveTowardsLocalLocation(const Collision2DInput& input, Vector3 offset) const override;
};

}
