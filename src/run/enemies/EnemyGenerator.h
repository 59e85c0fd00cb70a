#pragma once
#include "run/enemies/Enemy.h"
#include "run/track/obstacles/HazardGenerator.h"

// Supplies the track with enemies from the pool on its object, and keeps the golden aura on the next golden one.
// One for the whole game; lives in the game scene.
class EnemyGenerator : public HazardGenerator {
public:
    // For the enemies of a content set, and for their fragments.
    void CreatePools(std::span<const Ref<Object>> enemyTemplates);
    void ClearPools();

    // Any enemy that can be all of these kinds; none if there is no such. Random ground enemies that stand close
    // together are of one family and form a group.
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
