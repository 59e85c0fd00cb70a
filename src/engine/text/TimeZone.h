#pragma once
#include "engine/text/Date.h"
#include <string_view>

// The device's time zone, with its rules for daylight saving.
namespace engine::TimeZone {

// What is added to UTC at that moment to get local time.
TimeSpan OffsetAt(DateTime utc);
// The same for a local reading. One that occurs twice or never, as the clocks change, counts as standard time.
TimeSpan OffsetAtLocal(DateTime local);
// Without daylight saving.
TimeSpan BaseOffset();

// Puts the present world into another zone, such as "Europe/London" or "GMT+08:00". False for an unknown name.
bool Set(std::string_view name);

}
