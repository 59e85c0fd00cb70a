#pragma once
#include "run/enemies/Enemy.h"

// The runner destroys an enemy, and is credited with it in score and missions.
void DestroyEnemy(Enemy& enemy, Enemy::Kill kill, bool fromRespawn);
