#pragma once
#include "engine/text/Date.h"

class ActiveProperties;

// Counts the videos of one kind in a window of time, which the first video after its end opens anew.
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

    // Without a start that can be read it is long over.
    void Load(const ActiveProperties& properties, Keys keys);
    void Store(Keys keys) const;

    engine::DateTime start = engine::DateTime::UnixEpoch();
    int uses = 0;
};
