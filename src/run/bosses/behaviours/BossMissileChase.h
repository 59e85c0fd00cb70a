#pragma once
#include "run/bosses/BossBattleSystem.h"
#include "run/bosses/behaviours/BossBehaviour.h"

namespace engine {
class SpawnPool;
}

// Makes the boss chase the runner and fire missiles along the lanes. The boss aims better after each spring that the
// runner has passed.
class BossMissileChase : public BossBehaviour {
public:
    using Attacks = std::span<const BossBattleSystem::AttackSettings>;

    // Starts to fire missiles, one for each element of `attacks`. `attacks` is a span: its elements must exist until
    // the battle ends.
    void SetGameplay(Attacks attacks, Ref<SpawnPool> pool);
    void SpawnMissile(Track::Lane lane);

    int MissileLauncher() const { return m_missileLauncher; } // 0 is the left launcher, 1 the right
    void SetMissileLauncher(int launcher) { m_missileLauncher = launcher; }

protected:
    void OnDisable() override;

private:
    Routine PerformAttackBehaviour();
    Routine UntilRunnerAt(float distance);
    Track::Lane ChooseLane(std::optional<Track::Lane> last, RandomGenerator& random) const;

    float m_splineDistanceFromZolt = 0, m_yDistanceFromSpline = 0;
    float m_laneSwitchDuration = 0.25f, m_laneSwitchPauseBeforeFiring = 0.5f, m_distanceChangeDuration = 1;
    Ref<Object> m_spawnPrefab, m_missileSpawnPoint1, m_missileSpawnPoint2;
    float m_missileOffsetAboveSpline = 1.3f;
    float m_missileSpeed = 50; // in the world, not relative to the runner
    float m_missileAngularVelocity = 360, m_missileDespawnTime = 10;
    int m_springsToMax = 50;
    // Despite the names, the lowest and highest chance that the boss aims at the runner's lane. Otherwise, it aims at a
    // random lane.
    float m_minDisobeyChance = 0.2f, m_maxDisobeyChance = 1;

    Attacks m_attackSettings;
    Ref<SpawnPool> m_spawnPool;
    int m_missileLauncher = 0;

    DESCRIBE(BossMissileChase, BossBehaviour, m_splineDistanceFromZolt, m_yDistanceFromSpline, m_laneSwitchDuration,
             m_laneSwitchPauseBeforeFiring, m_distanceChangeDuration, m_spawnPrefab, m_missileSpawnPoint1,
             m_missileSpawnPoint2, m_missileOffsetAboveSpline, m_missileSpeed, m_missileAngularVelocity,
             m_missileDespawnTime, m_springsToMax, m_minDisobeyChance, m_maxDisobeyChance)
};
