#include "run/track/segments/GroundedScenery.h"
#include "run/track/generation/TrackGenerator.h"

REGISTER_TYPE(GroundedScenery);

// Every track begins low, where its generator stands.
void GroundedScenery::OnSpawned() {
    const Ref<TrackGenerator> track = TrackGenerator::Instance();
    if (!track) return;
    const Vector3 position = GetObject().Position();
    GetObject().SetPosition({position.x, track->GetObject().Position().y, position.z});
}
