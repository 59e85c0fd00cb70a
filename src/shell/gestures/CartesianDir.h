#pragma once
#include "engine/base/Enumeration.h"

ENUMERATION(CartesianDir, Up, Right, Down, Left, None)
