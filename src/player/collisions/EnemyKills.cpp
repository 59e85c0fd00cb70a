#include "player/collisions/EnemyKills.h"
#include "app/EventDispatch.h"
#include "hud/stats/StatListener.h"
#include "player/Zolt.h"
#include "player/ZoltSplineTracker.h"

void DestroyEnemy(Enemy& enemy, Enemy::Kill kill, bool fromRespawn) {
    enemy.GetObject().Send("OnDeath", Zolt::Tracker(), fromRespawn);
    EventDispatch::GenerateEvent("OnEnemyKilled", enemy, kill);
    StatListener::InvokeStat(StatListener::StatType::DestroyEnemies, enemy, kill);
}
