#pragma once
#include "spare/core/splines/tracking/CollisionResolver2D.h"

namespace Quovell {

// A point that moves over connected surfaces as over a flat world.
class Tracker2D {
public:
    explicit Tracker2D(std::unique_ptr<ICollisionResolver2D> resolver) : m_collisionResolver(std::move(resolver)) {}

    // Rays are cast at the surfaces; moves and teleports stay in the world.
    void SetWorldInformation(std::vector<Ref<const ISurface>> surfaces, std::vector<ConnectedSurface> world);
    SurfacePhysics::Surfaces Surfaces() const { return m_surfaces; }

    const SurfaceLocation& Location() const { return m_location; }
    void SetSurfaceLocation(SurfaceLocation location);
    // With the old location and the new one.
    Listeners<const SurfaceLocation&, const SurfaceLocation&>& OnTrackableSurfaceChange() { return m_onSurfaceChange; }

    void Teleport(Vector3 position);
    // Only to a surface whose box is that near.
    void Teleport(Vector3 position, float boundsSearchRadius);
    bool TeleportIfHit(const Ray& ray, float distance);
    void MoveWorld(Vector3 offset);
    void MoveLocal(Vector3 offset);
    bool CheckIfPointIsOnNeighbourBounds(Vector3 point, float expandBounds) const;

private:
    std::unique_ptr<ICollisionResolver2D> m_collisionResolver;
    std::vector<Ref<const ISurface>> m_surfaces;
    std::vector<ConnectedSurface> m_world;
    std::vector<ConnectedSurface> m_temporaryAllocationWorld; // kept for its capacity

    SurfaceLocation m_location;
    Listeners<const SurfaceLocation&, const SurfaceLocation&> m_onSurfaceChange;
};

}
