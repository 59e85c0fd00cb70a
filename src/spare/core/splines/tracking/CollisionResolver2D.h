#pragma once
#include "spare/core/splines/tracking/SurfacePhysics.h"

namespace Quovell {

// A surface and the surfaces that it touches. A list of these describes the world in which a Tracker2D moves.
struct ConnectedSurface {
    // Returns the surfaces that `surface` touches. Throws if `surface` is not in `world`.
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

// Finds where a moving point ends up if it has to stay on surfaces.
class ICollisionResolver2D {
public:
    virtual ~ICollisionResolver2D() = default;

    virtual SurfaceLocation GetNearestLocationFromWorld(const Collision2DInput& input, Vector3 position) const = 0;
    // Returns the point nearest to the ray's end. Searches only surfaces that the ray hits.
    virtual std::optional<SurfaceLocation> GetNearestLocationHitFromWorld(const RayHit2DInput& input) const = 0;
    virtual SurfaceLocation MoveTowardsWorldLocation(const Collision2DInput& input, Vector3 offset) const = 0;
    // Returns the location after a move on the surface: sideways by offset.x, and forwards by offset.z.
    virtual SurfaceLocation MoveTowardsLocalLocation(const Collision2DInput& input, Vector3 offset) const = 0;
};

// Lets a moving point slide along the edge of a surface, or move on to a neighbouring surface where there is one.
class CollisionResolver2D : public ICollisionResolver2D {
public:
    static constexpr float MaxStepSize = 0.2f, CurrentSurfaceDistanceThreshold = 0.001f;

    SurfaceLocation GetNearestLocationFromWorld(const Collision2DInput& input, Vector3 position) const override;
    std::optional<SurfaceLocation> GetNearestLocationHitFromWorld(const RayHit2DInput& input) const override;
    SurfaceLocation MoveTowardsWorldLocation(const Collision2DInput& input, Vector3 offset) const override;
    SurfaceLocation MoveTowardsLocalLocation(const Collision2DInput& input, Vector3 offset) const override;
};

}
