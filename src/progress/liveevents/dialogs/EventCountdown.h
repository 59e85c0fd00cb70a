#pragma once
#include "common/time/TimeDisplay.h"
#include "engine/text/Date.h"

// Returns a text that tells the player how much time is left until `momentUtc`. DateTime::Max() gives the text "on
// now", for an event without an end.
TimeDisplay EventCountdown(TimeDisplay::DisplayType type, DateTime momentUtc);
