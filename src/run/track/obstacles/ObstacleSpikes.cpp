/*
 * Gives spikes a resolver that lets a runner without rings die forwards, and breaks and removes
 * the spikes when the runner destroys them.
 */
#include "run/track/obstacles/ObstacleSpikes.h"
#include "run/track/obstacles/RingLossResolver.h"

REGISTER_TYPE(ObstacleSpikes);

void ObstacleSpikes::OnCreate() {
    Obstacle::OnCreate();
    SetCollisionResolver(std::make_unique<RingLossResolver>(CollisionResolver::ResolutionType::ZoltDieForwards));
}

void ObstacleSpikes::OnDeath(ZoltSplineTracker& runner, bool skipEffects) {
    Smash(runner, skipEffects);
    DestroySelf();
}
