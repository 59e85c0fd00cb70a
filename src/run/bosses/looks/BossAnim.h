#pragma once
#include "engine/base/Enumeration.h"

// The clips in the boss's ClipPlayers have these names.
ENUMERATION(BossAnim, Idle, Flyby, PreFireRocket1, PreFireRocket2, PreFireMine, FireRocket1, FireRocket2, FireMine,
            PostFireRocket1, PostFireRocket2, PostFireMine, FlyOff, AttackStart, AttackVulnerable, AttackHit1,
            AttackHit2, AttackHit3, AttackFailure1, AttackFailure2, AttackFailure3, Taunt, PreFireLongRocket1,
            PreFireLongRocket2, PreFireLongMine, IdleAir)
