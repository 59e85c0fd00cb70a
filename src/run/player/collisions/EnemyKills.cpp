#include "run/player/collisions/EnemyKills.h"
#include "common/events/EventDispatch.h"
#include "progress/stats/StatListener.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

void DestroyEnemy(Enemy& enemy, Enemy::Kill kill, bool fromRespawn) {
    enemy.GetObject().Send("OnDeath", Zolt::Tracker(), fromRespawn);
    EventDispatch::GenerateEvent("OnEnemyKilled", enemy, kill);
    StatListener::InvokeStat(StatListener::StatType::DestroyEnemies, enemy.Kind(), kill);
}
