#pragma once
#include "engine/base/Enumeration.h"

namespace GameServerAPI {

// Never change names or values: the server uses the values, and saves contain the names.
ENUMERATION(PowerUpType, None = -1, Respawn, Magnet, HeadStart, RollBoost, IncreasedAttackRange, VriskLength,
            X2Multiplier, DoubleRing, SuperHeadStart, Shield, FreeRevive, Booster_SpringBonus, Booster_EnemyComboBonus,
            Booster_RingStreakBonus, Booster_ScoreMultiplier, Booster_GoldenEnemy, Powerpill)

}

using GameServerAPI::PowerUpType;
