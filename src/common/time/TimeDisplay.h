#pragma once
#include "core/Engine.h"
#include "engine/text/TimeSpan.h"

// Formats the remaining time of a timer or countdown in the player's language. The time is rounded up, so that a timer
// shows 0 only when it has run out.
struct TimeDisplay {
    ENUMERATION(DisplayType, TimeLeft, StartsIn, TimeOnly, Minimal)

    // Formats a duration as days and hours, hours and minutes, or only minutes. The type `Minimal` shows only the
    // largest unit, for example "3" for three days.
    static TimeDisplay GetFormattedTime(DisplayType type, TimeSpan duration);

    std::string formattedTime;
    std::string unit, unitSecondary; // names of the units; unitSecondary is empty if only one unit is shown
};
