#pragma once
#include "core/Engine.h"
#include "engine/text/TimeSpan.h"

// A time that remains, in the player's language: what timers and count-downs show. It is rounded up, so that a timer
// reads 0 only once it has run out.
struct TimeDisplay {
    ENUMERATION(DisplayType, TimeLeft, StartsIn, TimeOnly, Minimal)

    // In days and hours, hours and minutes, or minutes. `Minimal` gives the bare number of the largest unit.
    static TimeDisplay GetFormattedTime(DisplayType type, TimeSpan duration);

    std::string formattedTime;
    std::string unit, unitSecondary; // their names; the second is empty unless its value is shown
};
