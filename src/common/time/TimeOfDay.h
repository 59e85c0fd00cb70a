#pragma once
#include "engine/base/Enumeration.h"

// The times of day in the order of their cycle. The server can force one of them by its name.
ENUMERATION(TimeOfDay, day, sunset, night, sunrise)
