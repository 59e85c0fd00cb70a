/*
 * Moves the boss into position, turns it around and then lays one wave after another.
 * StartBehaviour starts the movement and the taunt side by side, and SetGameplay supplies the
 * waves and the pool. The waves wait for both the movement and the settings, so the two calls may
 * come in either order. Each wave is first announced to the animation controller and dropped once
 * the boss has travelled far enough.
 */
#include "run/bosses/behaviours/BossMineDeployment.h"
#include "engine/scene/SpawnPool.h"
#include "run/bosses/BossMovementController.h"
#include "run/bosses/BossPace.h"
#include "run/bosses/looks/BossAnimationController.h"
#include "run/bosses/looks/BossAudioController.h"
#include "run/bosses/weapons/BossMine.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

REGISTER_TYPE(BossMineDeployment);

void BossMineDeployment::StartBehaviour(float timeToGetIntoPosition) {
    StartRoutine(PerformMineBehaviour(timeToGetIntoPosition));
    StartRoutine(TriggerAnimation());
}

void BossMineDeployment::SetGameplay(Attacks attacks, Ref<SpawnPool> pool) {
    m_attackSettings = attacks;
    m_spawnPool = pool;
}

Routine BossMineDeployment::TriggerAnimation() {
    co_await Seconds(m_transitionAnimationTriggerTime);
    Animation().PlayAnimation(BossAnim::Taunt);
    Sounds().PlayMineTransitionSFX();
}

Routine BossMineDeployment::PerformMineBehaviour(float timeToGetIntoPosition) {
    Movement().MoveToDestination({.destination = Direction::up * m_yDistanceFromSpline,
                                  .duration = timeToGetIntoPosition,
                                  .moveWithTracker = true,
                                  .splineDistanceFromZolt = m_splineDistanceFromZolt},
                                 /*useDrift=*/true, /*snapToDestination=*/false);
    do {
        co_await NextFrame();
        TurnToRunner(Clamp01(m_directionCurveMovementToZolt.Evaluate(Movement().MovementProgress())));
    } while (!m_attackSettings || Movement().MovementProgress() < 1);
    // Completes the half turn even if the curve ends below 1.
    TurnToRunner(1);

    RandomGenerator random;
    float layDistance = Movement().SplineDistanceTravelled();
    for (const BossBattleSystem::AttackSettings& wave : *m_attackSettings) {
        // With a delay of 2, a gap of 0.25 and three mines, the shots are announced for 2, 2.25
        // and 2.5, before conversion by BossPace.
        for (int mine = 0; mine < wave.minesNumber; ++mine)
            Animation().StartFiring(BossPace::SecondsOf(wave.delay + m_timeBetweenMineSpawn * float(mine)));
        // Adds to the planned distance rather than the distance actually reached, so a late frame
        // doesn't push back the later waves.
        layDistance += BossPace::DistanceOf(wave.delay);
        co_await UntilTravelled(layDistance);
        DropWave(wave.minesNumber, random);
    }
}

void BossMineDeployment::TurnToRunner(float share) {
    const SplineTracker* tracker = Movement().GetTracker();
    if (!tracker) return;
    const LightweightTransform& lane = tracker->CurrentSplineTransform();
    Movement().SetOrientation(FromAxisAngle(lane.Up(), 180 * share) * lane.Forwards());
}

void BossMineDeployment::DropWave(int mines, RandomGenerator& random) {
    if (mines >= Track::LaneCount) {
        // Covers every lane once; surplus mines go to lane 0.
        for (int mine = 0; mine < mines; ++mine) SpawnMine(Track::Lane(mine < Track::LaneCount ? mine : 0), mine);
        return;
    }
    int lane = random.Next(Track::LaneCount);
    if (random.Next(2) == 1) lane = int(Zolt::Tracker()->GetLane());
    if (mines > 0) SpawnMine(Track::Lane(lane), 0);
    // Adding 1 or 2 avoids the first mine's lane: with three lanes, 2 + 2 wraps around to 1.
    if (mines > 1) SpawnMine(Track::Lane((lane + random.Next(1, 3)) % Track::LaneCount), 1);
}

// Drops a mine onto a lane. The mines of a wave appear one after the other, in the order of `mineIndex`, but drop
// together.
void BossMineDeployment::SpawnMine(Track::Lane lane, int mineIndex) {
    const Ref<Spline> spline = Movement().SplineOfLane(lane);
    const Vector3 spawnPoint = m_mineSpawnPoint->Position();
    const Ref<Object> mine = spline ? m_spawnPool->Spawn(m_mineSpawnPrefab, spawnPoint, noRotation) : nullptr;
    if (!mine) return;
    m_spawnPool->Return(mine, m_despawnTime);
    // The two delays add up to two gaps whatever the index: with 0.25, mine 0 gets 0 and 0.5, mine
    // 1 gets 0.25 and 0.25.
    mine->Get<BossMine>().Setup(*this, spawnPoint, spline, m_timeBetweenMineSpawn * float(mineIndex),
                                m_timeBetweenMineSpawn * float(2 - mineIndex));
}
