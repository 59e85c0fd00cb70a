#pragma once
#include "engine/base/Enumeration.h"

// The direction of a swipe in a dance or a boss attack.
ENUMERATION(CartesianDir, Up, Right, Down, Left, None)
