#pragma once
#include "core/Engine.h"

// Where a spring leads.
ENUMERATION(SpringType, Invalid = -1, SetPiece, ZoneChange, Random, Boss)
