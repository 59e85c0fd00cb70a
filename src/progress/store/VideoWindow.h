#pragma once
#include "engine/text/Date.h"

class ActiveProperties;

// Limits the number of watched videos, for example to 5 within 3 hours. The hours are counted from the first video.
struct VideoWindow {
    struct Limit {
        float hours;
        int uses;
    };
    struct Keys {
        std::string_view start, uses;
    };

    bool IsOver(Limit limit, engine::DateTime now) const;
    bool HasRoom(Limit limit, engine::DateTime now) const { return IsOver(limit, now) || uses < limit.uses; }
    void Count(Limit limit, engine::DateTime now);

    // Loads the number of videos that the player has watched, and the time since which they are counted. If this time
    // can't be read, the count begins again at 0.
    void Load(const ActiveProperties& properties, Keys keys);
    void Store(Keys keys) const;

    engine::DateTime start = engine::DateTime::UnixEpoch();
    int uses = 0;
};
