#pragma once
#include "common/messages/TrackZone.h"
#include "progress/levels/XpSystem.h"

// The reward for a new level: a prize or a zone.
struct XpSystem::LevelUpData {
    int level = 0;
    int rewardAmount = 0;
    bool isKorvex = false;
    TrackZone zone = TrackZone::Invalid;
};
