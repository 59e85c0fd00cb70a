/*
 * Gives the spikes a RingLossResolver made with the ZoltDieForwards resolution, and on death
 * smashes them before it calls DestroySelf.
 */
#include "run/track/objects/ObstacleSpikes.h"
#include "run/track/objects/RingLossResolver.h"

REGISTER_TYPE(ObstacleSpikes);

void ObstacleSpikes::OnCreate() {
    Obstacle::OnCreate();
    SetCollisionResolver(std::make_unique<RingLossResolver>(CollisionResolver::ResolutionType::ZoltDieForwards));
}

void ObstacleSpikes::OnDeath(ZoltSplineTracker& runner, bool skipEffects) {
    Smash(runner, skipEffects);
    DestroySelf();
}
