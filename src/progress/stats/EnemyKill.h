#pragma once
#include "core/Engine.h"

// How the runner has defeated an enemy.
ENUMERATION(EnemyKill, Rolling, Homing, Diving, Vrisking, Other)

ENUMERATION(EnemyName, Invalid, Snapfin, Kreblo, Spikes, Wispa, Drubo, Glomp, Fizzet)
