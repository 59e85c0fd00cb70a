#pragma once
#include "online/liveevents/EventEffect.h"

// A line that pops out of the newsfeed's button.
// Stand-in: its fields are filled by hand, and it has no conditions.
struct EventEffectNewsfeedAnnouncement : EventEffect {
    bool EvaluateDisplayConditions() const { return true; }

    std::string announcementLocId;
    float announcementPopoutTime = 0;
};
