#pragma once
#include "core/systems/ISystem.h"

// Carries what happens in a run to the missions. A system of the application.
// Stand-in: nothing is carried.
class StatListener : public PlainSystem {
public:
    ENUMERATION(StatType, DestroyEnemies = 1, Roll, Jump, SpringJump, Vrisk = 6, DefeatBoss, JumpObstacles = 9,
                CollectRings, CollectPowerUps)

    static void InvokeStat(StatType, const auto&... /*payload*/) {}
};
