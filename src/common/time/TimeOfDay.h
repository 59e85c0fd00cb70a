#pragma once
#include "engine/base/Enumeration.h"

// In the order of the cycle. The server forces one by its name.
ENUMERATION(TimeOfDay, day, sunset, night, sunrise)
