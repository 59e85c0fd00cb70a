#pragma once
#include "spare/core/splines/tracking/CollisionResolver2D.h"

namespace Quovell {

// A point that moves over connected surfaces as if they were one flat plane.
class Tracker2D {
public:
    explicit Tracker2D(std::unique_ptr<ICollisionResolver2D> resolver) : m_collisionResolver(std::move(resolver)) {}

    // Sets the surfaces on which the tracker can move. TeleportIfHit uses `surfaces`, and all other moves use `world`.
    void SetWorldInformation(std::vector<Ref<const ISurface>> surfaces, std::vector<ConnectedSurface> world);
    SurfacePhysics::Surfaces Surfaces() const { return m_surfaces; }

    const SurfaceLocation& Location() const { return m_location; }
    void SetSurfaceLocation(SurfaceLocation location);
    // The listeners are called with the old and the new location when the tracker moves to another surface.
    Listeners<const SurfaceLocation&, const SurfaceLocation&>& OnTrackableSurfaceChange() { return m_onSurfaceChange; }

    void Teleport(Vector3 position);
    // Moves to the location on a surface that is nearest to `position`. Ignores surfaces whose bounding box is further
    // away than boundsSearchRadius.
    void Teleport(Vector3 position, float boundsSearchRadius);
    bool TeleportIfHit(const Ray& ray, float distance);
    void MoveWorld(Vector3 offset);
    void MoveLocal(Vector3 offset);
    bool CheckIfPointIsOnNeighbourBounds(Vector3 point, float expandBounds) const;

private:
    std::unique_ptr<ICollisionResolver2D> m_collisionResolver;
    std::vector<Ref<const ISurface>> m_surfaces;
    std::vector<ConnectedSurface> m_world;
    std::vector<ConnectedSurface> m_temporaryAllocationWorld; // used by Teleport; kept as a member to reuse the memory

    SurfaceLocation m_location;
    Listeners<const SurfaceLocation&, const SurfaceLocation&> m_onSurfaceChange;
};

}
