#include "run/track/segments/GroundedScenery.h"
#include "run/track/generation/TrackGenerator.h"

REGISTER_TYPE(GroundedScenery);

// Moves the scenery down to ground level, which is the height of the TrackGenerator's object.
void GroundedScenery::OnSpawned() {
    const Ref<TrackGenerator> track = TrackGenerator::Instance();
    if (!track) return;
    const Vector3 position = GetObject().Position();
    GetObject().SetPosition({position.x, track->GetObject().Position().y, position.z});
}
