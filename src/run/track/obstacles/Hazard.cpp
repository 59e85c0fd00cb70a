/*
 * Lets a subclass hand over a collision resolver, which the hazard then owns.
 */
#include "run/track/obstacles/Hazard.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/collisions/CollisionResolver.h"

REGISTER_TYPE(Hazard);

// Defined here, where CollisionResolver is a complete type, because unique_ptr has to delete it.
Hazard::Hazard() = default;
Hazard::~Hazard() = default;

void Hazard::SetCollisionResolver(std::unique_ptr<CollisionResolver> resolver) {
    m_collisionResolver = std::move(resolver);
}
