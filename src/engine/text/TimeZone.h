#pragma once
#include "engine/text/Date.h"
#include <string_view>

// The device's time zone, including daylight saving.
namespace engine::TimeZone {

// Returns the offset to add to UTC to get local time.
TimeSpan OffsetAt(DateTime utc);
// Returns the offset to subtract from local time to get UTC. When the clocks change, a local time may occur twice or
// never: such a time counts as standard time.
TimeSpan OffsetAtLocal(DateTime local);
// Returns the present offset from UTC without daylight saving.
TimeSpan BaseOffset();

// Changes the time zone for the current World, for example to "Europe/London" or "GMT+08:00". Returns false for an
// unknown name.
bool Set(std::string_view name);

}
