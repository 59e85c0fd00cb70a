#pragma once
#include "run/bosses/BossBattleSystem.h"
#include "run/bosses/behaviours/BossBehaviour.h"

namespace engine {
class SpawnPool;
}

// The boss overtakes the runner, turns about, and drops waves of mines into his way.
class BossMineDeployment : public BossBehaviour {
public:
    using Attacks = std::span<const BossBattleSystem::AttackSettings>;

    void StartBehaviour(float timeToGetIntoPosition);
    // The waves begin once he has them, and is in position. They are the phase's, and last as long as he does.
    void SetGameplay(Attacks attacks, Ref<SpawnPool> pool);
    void SpawnMine(Track::Lane lane, int mineIndex);

    // The boss's distance to a fast runner, as a multiple of the usual one: so the player sees the mines in time.
    float DistanceFactor() const;
    const Curve& SpawnMovementEasing() const { return m_spawnMovementEasing; }
    const Curve& SpawnDropOffsetY() const { return m_spawnDropOffsetY; }

private:
    Routine PerformMineBehaviour(float timeToGetIntoPosition);
    Routine TriggerAnimation();
    void TurnToRunner(float share);
    void DropWave(int mines, RandomGenerator& random);

    // Authored
    Ref<Object> m_mineSpawnPrefab, m_mineSpawnPoint;
    float m_despawnTime = 5;
    float m_splineDistanceFromZolt = 0, m_yDistanceFromSpline = 0;
    // The least time between two waves, and between a mine's landing and the runner's arrival, however fast he is.
    float m_leastSeconds = 0.75f;
    float m_timeBetweenMineSpawn = 0.25f;
    float m_transitionAnimationTriggerTime = 1;
    Curve m_directionCurveMovementToZolt; // his turn, over his way
    Curve m_spawnMovementEasing, m_spawnDropOffsetY;

    std::optional<Attacks> m_attackSettings;
    Ref<SpawnPool> m_spawnPool;

    DESCRIBE(BossMineDeployment, BossBehaviour, m_mineSpawnPrefab, m_mineSpawnPoint, m_despawnTime,
             m_splineDistanceFromZolt, m_yDistanceFromSpline, m_leastSeconds, m_timeBetweenMineSpawn,
             m_transitionAnimationTriggerTime, m_directionCurveMovementToZolt, m_spawnMovementEasing,
             m_spawnDropOffsetY)
};
