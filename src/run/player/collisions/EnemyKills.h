#pragma once
#include "run/enemies/Enemy.h"

// Also counts the enemy for score and missions.
void DestroyEnemy(Enemy& enemy, Enemy::Kill kill, bool fromRespawn);
