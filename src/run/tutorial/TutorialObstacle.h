#pragma once
#include "run/track/entities/TrackEntity.h"

// All hazards of a lesson that are at the same distance on the track. The TutorialSystem owns them.
struct TutorialObstacle {
    std::vector<std::shared_ptr<TrackEntity>> entities; // the parts of this obstacle; the first part decides its kind
    float distance = 0;
    std::string templateName;
    TutorialObstacle* associated = nullptr; // for an enemy in a gap: the obstacle at the start of the gap
    bool passed = false;

    bool Is(TrackEntity::Kind kind) const { return HasFlag(entities.front()->InstanceKind(), kind); }
};
