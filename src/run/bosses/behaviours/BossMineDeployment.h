#pragma once
#include "run/bosses/BossBattleSystem.h"
#include "run/bosses/behaviours/BossBehaviour.h"

namespace engine {
class SpawnPool;
}

// The boss overtakes the runner, turns around and drops waves of mines onto the track.
class BossMineDeployment : public BossBehaviour {
public:
    using Attacks = std::span<const BossBattleSystem::AttackSettings>;

    void StartBehaviour(float timeToGetIntoPosition);
    // Sets the waves of mines, which begin once the boss is in position. `attacks` is a span: its elements must exist
    // until the battle ends.
    void SetGameplay(Attacks attacks, Ref<SpawnPool> pool);
    void SpawnMine(Track::Lane lane, int mineIndex);

    const Curve& SpawnMovementEasing() const { return m_spawnMovementEasing; }
    const Curve& SpawnDropOffsetY() const { return m_spawnDropOffsetY; }

private:
    Routine PerformMineBehaviour(float timeToGetIntoPosition);
    Routine TriggerAnimation();
    void TurnToRunner(float share);
    void DropWave(int mines, RandomGenerator& random);

    Ref<Object> m_mineSpawnPrefab, m_mineSpawnPoint;
    float m_despawnTime = 5;
    float m_splineDistanceFromZolt = 0, m_yDistanceFromSpline = 0;
    float m_timeBetweenMineSpawn = 0.25f;
    float m_transitionAnimationTriggerTime = 1;
    // How far the boss has turned towards the runner (0 to 1). Input: progress of the boss's movement (0 to 1).
    Curve m_directionCurveMovementToZolt;
    Curve m_spawnMovementEasing, m_spawnDropOffsetY;

    std::optional<Attacks> m_attackSettings;
    Ref<SpawnPool> m_spawnPool;

    DESCRIBE(BossMineDeployment, BossBehaviour, m_mineSpawnPrefab, m_mineSpawnPoint, m_despawnTime,
             m_splineDistanceFromZolt, m_yDistanceFromSpline, m_timeBetweenMineSpawn, m_transitionAnimationTriggerTime,
             m_directionCurveMovementToZolt, m_spawnMovementEasing, m_spawnDropOffsetY)
};
