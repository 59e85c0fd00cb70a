#pragma once
#include "common/time/TimeDisplay.h"
#include "engine/text/Date.h"

// The time from now, by the trusted clock, to a moment of a live event. An event without an end is "on now".
TimeDisplay EventCountdown(TimeDisplay::DisplayType type, DateTime momentUtc);
