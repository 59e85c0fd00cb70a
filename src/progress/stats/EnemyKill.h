#pragma once
#include "core/Engine.h"

ENUMERATION(EnemyKill, Rolling, Homing, Diving, Vrisking, Other)

ENUMERATION(EnemyName, Invalid, Snapfin, Kreblo, Spikes, Wispa, Drubo, Glomp, Fizzet)
