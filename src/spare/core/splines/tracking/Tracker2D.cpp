/*
 * Keeps a location on the surfaces of a world and moves it. The methods ask the collision resolver
 * for a new location, and SetSurfaceLocation stores it. Casting a ray uses m_surfaces, while the
 * other searches and the moves use m_world.
 */
#include "spare/core/splines/tracking/Tracker2D.h"

namespace Quovell {

// The old location stays. If its surface is not in the new world, a move can throw, so teleport
// first.
void Tracker2D::SetWorldInformation(std::vector<Ref<const ISurface>> surfaces, std::vector<ConnectedSurface> world) {
    m_surfaces = std::move(surfaces);
    m_world = std::move(world);
}

void Tracker2D::SetSurfaceLocation(SurfaceLocation location) {
    // Runs before the assignment, while m_location still holds the old location.
    if (location.m_surface != m_location.m_surface) m_onSurfaceChange(m_location, location);
    m_location = std::move(location);
}

void Tracker2D::Teleport(Vector3 position) {
    SetSurfaceLocation(m_collisionResolver->GetNearestLocationFromWorld({m_world, m_location}, position));
}

void Tracker2D::Teleport(Vector3 position, float boundsSearchRadius) {
    m_temporaryAllocationWorld.clear();
    for (const ConnectedSurface& entry : m_world) {
        const float sqrDistance = entry.surface->GetBoundingBox(/*inWorldSpace=*/true).SquaredDistance(position);
        if (sqrDistance <= boundsSearchRadius * boundsSearchRadius) m_temporaryAllocationWorld.push_back(entry);
    }
    // If no box is within the radius, the list is empty and CollisionResolver2D returns the
    // current location.
    SetSurfaceLocation(
        m_collisionResolver->GetNearestLocationFromWorld({m_temporaryAllocationWorld, m_location}, position));
}

bool Tracker2D::TeleportIfHit(const Ray& ray, float distance) {
    const auto hit = m_collisionResolver->GetNearestLocationHitFromWorld({m_surfaces, ray, distance});
    if (hit) SetSurfaceLocation(*hit);
    return hit.has_value();
}

void Tracker2D::MoveWorld(Vector3 offset) {
    SetSurfaceLocation(m_collisionResolver->MoveTowardsWorldLocation({m_world, m_location}, offset));
}

void Tracker2D::MoveLocal(Vector3 offset) {
    SetSurfaceLocation(m_collisionResolver->MoveTowardsLocalLocation({m_world, m_location}, offset));
}

bool Tracker2D::CheckIfPointIsOnNeighbourBounds(Vector3 point, float expandBounds) const {
    // Without a surface there are no neighbours to look up, and NeighboursOf throws for a surface
    // it cannot find.
    if (!m_location.m_surface) return false;
    for (const Ref<const ISurface>& neighbour : ConnectedSurface::NeighboursOf(m_location.m_surface, m_world)) {
        Bounds box = neighbour->GetBoundingBox(/*inWorldSpace=*/true);
        box.Expand(expandBounds);
        if (box.Contains(point)) return true;
    }
    return false;
}

}
