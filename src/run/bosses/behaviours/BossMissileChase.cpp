/*
 * Works through the attack list in a single routine, one missile per entry. For each entry the
 * boss adjusts its distance if it differs, picks a lane, announces the shot to the animation
 * controller, changes lane and launches. Waiting is measured by the distance that the runner has
 * covered, through UntilRunnerAt and BossPace, so the shots keep to the track rather than the
 * clock. The choice of launcher is shared with the animation controller through m_missileLauncher.
 */
#include "run/bosses/behaviours/BossMissileChase.h"
#include "engine/scene/SpawnPool.h"
#include "progress/stats/PlayerStats.h"
#include "run/bosses/BossMovementController.h"
#include "run/bosses/BossPace.h"
#include "run/bosses/looks/BossAnimationController.h"
#include "run/bosses/weapons/BossMissile.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

REGISTER_TYPE(BossMissileChase);

namespace {

constexpr float longestFlight = 0.5f; // seconds until a missile reaches the runner

float RunnersDistance() { return Zolt::Tracker()->DistanceTravelled(); }

}

void BossMissileChase::SetGameplay(Attacks attacks, Ref<SpawnPool> pool) {
    m_attackSettings = attacks;
    m_spawnPool = pool;
    if (!attacks.empty()) StartRoutine(PerformAttackBehaviour());
}

void BossMissileChase::OnDisable() {
    // Stops the attack routine first, so it can't announce another shot after the firing list is
    // cleared.
    BossBehaviour::OnDisable();
    if (const Ref<BossAnimationController> animation = GetObject().Find<BossAnimationController>())
        animation->ClearAllFiring();
}

Routine BossMissileChase::PerformAttackBehaviour() {
    const Attacks attacks = m_attackSettings;
    BossMovementController::MovementParameters request{.destination = Direction::up * m_yDistanceFromSpline,
                                                       .orientation = Zolt::Tracker()->IdealPosition().Orientation(),
                                                       .moveWithTracker = true,
                                                       .splineDistanceFromZolt = m_splineDistanceFromZolt};
    Movement().MoveToDestination(request, /*useDrift=*/false, /*snapToDestination=*/true);
    co_await NextFrame();
    // The forward direction comes from the tracker, so turning the boss has to wait until one
    // exists.
    co_await Until([this] { return Movement().GetTracker(); });
    Movement().SetOrientation(Movement().GetTracker()->CurrentSplineTransform().Forwards());
    Movement().SetUseDrift(true);

    const float laneChangeTime = m_laneSwitchPauseBeforeFiring + m_laneSwitchDuration;
    RandomGenerator random;
    std::optional<Track::Lane> lastLane;
    for (const BossBattleSystem::AttackSettings& attack : attacks) {
        if (attack.distance != request.splineDistanceFromZolt) {
            // The request is reused for the lane change below, so the new distance stays in force
            // there too.
            request.splineDistanceFromZolt = attack.distance;
            request.duration = m_distanceChangeDuration;
            Movement().MoveToDestination(request, /*useDrift=*/true, /*snapToDestination=*/false);
            co_await UntilRunnerAt(RunnersDistance() + BossPace::DistanceOf(m_distanceChangeDuration));
        }

        const Track::Lane lane = ChooseLane(lastLane, random);
        const bool changesLane = lane != Movement().CurrentLane();
        float releaseTime = attack.delay;
        // The first shot gets extra time for the long wind-up clip.
        if (!lastLane)
            releaseTime += Animation().GetCharacterAnimationLength(Animation().CurrentFiringSet().preFireLong);
        // The shot can't come before the lane change is done: with 0.5 + 0.25 = 0.75, a delay of
        // 0.3 is raised to 0.75.
        if (changesLane) releaseTime = std::max(releaseTime, laneChangeTime);
        lastLane = lane;
        Animation().StartFiring(BossPace::SecondsOf(releaseTime));

        const float launchDistance = RunnersDistance() + BossPace::DistanceOf(releaseTime);
        // With the defaults, the move starts 0.75 before the launch: 0.25 to change lane and 0.5
        // to hold it.
        if (changesLane) co_await UntilRunnerAt(launchDistance - BossPace::DistanceOf(laneChangeTime));
        // Choose the launcher now, because its muzzle flash appears a moment before the missile.
        if (lane != Track::Lane::Middle) m_missileLauncher = lane == Track::Lane::Right;
        request.lane = lane;
        request.duration = m_laneSwitchDuration;
        Movement().MoveToDestination(request, /*useDrift=*/true, /*snapToDestination=*/false);
        co_await UntilRunnerAt(launchDistance);
        SpawnMissile(lane);
    }
}

Routine BossMissileChase::UntilRunnerAt(float distance) {
    co_await Until([&] { return RunnersDistance() >= distance; });
}

// Chooses the lane for the next missile: the runner's lane, or a random lane other than `last`.
Track::Lane BossMissileChase::ChooseLane(std::optional<Track::Lane> last, RandomGenerator& random) const {
    int lane = random.Next(Track::LaneCount);
    // Shifts a repeated lane by 1 or 2, so it ends up on another one: with three lanes, 1 + 2
    // becomes 0.
    if (Track::Lane(lane) == last) lane = (lane + random.Next(1, 3)) % Track::LaneCount;

    const float springs = float(PlayerStats::GetStat(PlayerStats::StatNames::SpringsPassed_Run));
    // With the defaults, 0 springs give a chance of 0.2, 25 give 0.5, and 50 or more give 1.
    const float aimingChance = Clamp(springs / float(m_springsToMax), m_minDisobeyChance, m_maxDisobeyChance);
    return random.NextDouble() <= aimingChance ? Zolt::Tracker()->GetLane() : Track::Lane(lane);
}

void BossMissileChase::SpawnMissile(Track::Lane lane) {
    // A shot down the middle keeps the launcher chosen earlier, for example by the animation
    // controller.
    if (lane != Track::Lane::Middle) m_missileLauncher = lane == Track::Lane::Right;
    // Falls back to the other launch point if the wanted one is missing; at least one must be set.
    const bool usesSecond = m_missileSpawnPoint2 && (m_missileLauncher == 1 || !m_missileSpawnPoint1);
    const Vector3 launchPoint = (usesSecond ? m_missileSpawnPoint2 : m_missileSpawnPoint1)->Position();

    const Ref<Spline> spline = Movement().SplineOfLane(lane);
    const Ref<Object> missile = spline ? m_spawnPool->Spawn(m_spawnPrefab, launchPoint, noRotation) : nullptr;
    if (!missile) return;
    m_spawnPool->Return(missile, m_missileDespawnTime);
    // Late in a run, m_missileSpeed is too slow. Make the missile fast enough to reach the runner within
    // `longestFlight`.
    const float distance = -Movement().SplineDistanceFromZolt();
    // With the runner at 30 and the boss 20 behind, the missile needs 30 + 20 / 0.5 = 70, which
    // beats the default 50.
    const float speed = std::max(m_missileSpeed, BossPace::RunnerSpeed() + distance / longestFlight);
    missile->Get<BossMissile>().Fire(launchPoint, *Movement().GetTracker(), spline, m_missileOffsetAboveSpline, speed,
                                     m_missileAngularVelocity);
}
