#pragma once
#include "run/enemies/Enemy.h"
#include "run/track/obstacles/HazardGenerator.h"

// Places enemies on the track, and marks the nearest golden enemy with an aura. There is one EnemyGenerator, in the
// game scene.
class EnemyGenerator : public HazardGenerator {
public:
    // Creates pools for these enemies and their fragments.
    void CreatePools(std::span<const Ref<Object>> enemyTemplates);
    void ClearPools();

    // Places a random enemy on the track. If `kinds` has several flags, the enemy must have all of them. Returns null
    // if there is no such enemy.
    Ref<Object> GenerateEnemy(TrackEntity::Kind kinds, const LightweightTransform& transform, Ref<Track> track,
                              Ref<Spline> spline, Enemy::Direction heading, float trackDistance);
    Ref<Object> GenerateEnemy(TrackEntity::Kind kinds, Ref<Object> source, const LightweightTransform& transform,
                              Ref<Track> track, Ref<Spline> spline, Enemy::Direction heading, float trackDistance);

    Ref<Enemy> GetNearestGoldenEnemy(float lowestDistance) const;

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    void Event_OnNewGameStarted();

    Ref<Material> m_goldenMaterial;
    Ref<SpawnPool> m_enemyChunksPool;
    int m_enemyPoolPreloadAmount = 5, m_chunkPoolPreloadAmount = 1;

    DESCRIBE(EnemyGenerator, HazardGenerator, m_goldenMaterial, m_enemyChunksPool, m_enemyPoolPreloadAmount,
             m_chunkPoolPreloadAmount)
};
