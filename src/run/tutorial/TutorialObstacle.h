#pragma once
#include "run/track/entities/TrackEntity.h"

// The hazards that a lesson has put at one distance of the track. The TutorialSystem owns them.
struct TutorialObstacle {
    std::vector<std::shared_ptr<TrackEntity>> entities; // the first decides its kind
    float distance = 0;
    std::string templateName;
    TutorialObstacle* associated = nullptr; // for an enemy in a gap, the gap's start
    bool passed = false;

    bool Is(TrackEntity::Kind kind) const { return HasFlag(entities.front()->InstanceKind(), kind); }
};
