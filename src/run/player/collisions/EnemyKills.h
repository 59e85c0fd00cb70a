#pragma once
#include "run/enemies/Enemy.h"

// Destroys an enemy, and counts it for score and missions.
void DestroyEnemy(Enemy& enemy, Enemy::Kill kill, bool fromRespawn);
