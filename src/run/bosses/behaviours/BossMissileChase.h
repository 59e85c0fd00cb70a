#pragma once
#include "run/bosses/BossBattleSystem.h"
#include "run/bosses/BossMovementController.h"
#include "run/bosses/behaviours/BossBehaviour.h"

namespace engine {
class SpawnPool;
}

// The boss chases the runner, moves onto a lane and fires a missile along it. The more springs a run has passed, the
// more often it is the runner's own lane.
class BossMissileChase : public BossBehaviour {
public:
    using Attacks = std::span<const BossBattleSystem::AttackSettings>;

    // Begins with these attacks. They are the phase's, and last as long as he does.
    void SetGameplay(Attacks attacks, Ref<SpawnPool> pool);
    void SpawnMissile(Track::Lane lane);

    int MissileLauncher() const { return m_missileLauncher; } // 0 is the left one, 1 the right
    void SetMissileLauncher(int launcher) { m_missileLauncher = launcher; }

protected:
    void OnDisable() override;

private:
    using Request = BossMovementController::MovementParameters;

    Routine PerformAttackBehaviour();
    Request TakePosition();
    Routine UntilRunnerAt(float distance);
    Track::Lane ChooseLane(std::optional<Track::Lane> last, RandomGenerator& random) const;

    // Authored
    float m_splineDistanceFromZolt = 0, m_yDistanceFromSpline = 0;
    float m_laneSwitchDuration = 0.25f, m_laneSwitchPauseBeforeFiring = 0.5f, m_distanceChangeDuration = 1;
    Ref<Object> m_spawnPrefab, m_missileSpawnPoint1, m_missileSpawnPoint2;
    float m_missileOffsetAboveSpline = 1.3f;
    float m_missileSpeed = 50;    // over the ground: a runner as fast as this is never reached
    float m_missileSpeedGain = 0; // the share of the runner's gain in speed that is added to it
    float m_missileAngularVelocity = 360, m_missileDespawnTime = 10;
    int m_springsToMax = 50;
    float m_minDisobeyChance = 0.2f, m_maxDisobeyChance = 1; // of aiming at the runner

    Attacks m_attackSettings;
    Ref<SpawnPool> m_spawnPool;
    int m_missileLauncher = 0;

    DESCRIBE(BossMissileChase, BossBehaviour, m_splineDistanceFromZolt, m_yDistanceFromSpline, m_laneSwitchDuration,
             m_laneSwitchPauseBeforeFiring, m_distanceChangeDuration, m_spawnPrefab, m_missileSpawnPoint1,
             m_missileSpawnPoint2, m_missileOffsetAboveSpline, m_missileSpeed, m_missileSpeedGain,
             m_missileAngularVelocity, m_missileDespawnTime, m_springsToMax, m_minDisobeyChance, m_maxDisobeyChance)
};
