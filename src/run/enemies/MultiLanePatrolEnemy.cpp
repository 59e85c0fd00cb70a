#include "run/enemies/MultiLanePatrolEnemy.h"
#include "run/enemies/Enemy.h"

REGISTER_TYPE(MultiLanePatrolEnemy);

void MultiLanePatrolEnemy::EnemyStartBehaviour() {
    m_lane = LaneOfPlacement();
    m_enemy->RotateToWaypointDirection(Direction_2D::Forwards);
}

Routine MultiLanePatrolEnemy::Act() {
    const Enemy::Waypoints waypoints = m_enemy->CalculatePatrolWaypoints();
    if (waypoints.size() < Track::LaneCount) co_return;

    m_facing = InitialHeading();
    co_await PrepareMovement(); // until then, the enemy looks at the runner
    for (Track::Lane lane = m_lane;;) {
        co_await Until([this] { return !m_enemy->IsFrozen(); });
        if (!m_enemy->CurrentSpline()) co_return;

        const Track::Lane next = FindNextWaypoint(lane);
        const LightweightTransform from = waypoints[int(lane)];
        if (m_enemy->IsRotatable())
            co_await UpdateRotation(next < lane ? Direction_2D::Left : Direction_2D::Right, from.Orientation());
        co_await PrepareMovement();
        SetAnimationTrigger(m_enemy->IsRotatable() ? m_attackTrigger : m_walkTrigger);
        co_await MoveToLane(from, waypoints[int(next)].Location(), next);
        lane = next;

        if (!m_moveOneWaypointOnly) continue;
        co_await UpdateRotation(Direction_2D::Forwards, from.Orientation());
        m_enemy->Freeze();
        co_return;
    }
}

Routine MultiLanePatrolEnemy::PrepareMovement() {
    if (m_enemy->IsMovementPermitted()) co_return;
    SetAnimationTrigger(m_idleTrigger);
    co_await Until([this] { return m_enemy->IsMovementPermitted(); });
}

Track::Lane MultiLanePatrolEnemy::FindNextWaypoint(Track::Lane from) const {
    if (from != Track::Lane::Middle) return Track::Lane::Middle;
    return m_facing == Direction_2D::Right ? Track::Lane::Right : Track::Lane::Left;
}

Routine MultiLanePatrolEnemy::UpdateRotation(Direction_2D newDir, Quaternion splineRotation) {
    if (newDir == m_facing) co_return;
    if (newDir == Direction_2D::Left) SetAnimationTrigger(m_turnLeftTrigger);
    if (newDir == Direction_2D::Right) SetAnimationTrigger(m_turnRightTrigger);

    const Quaternion from = GetObject().Rotation(), to = m_enemy->CalculateRotationOnSpline(newDir, splineRotation);
    for (float time = 0; time < m_turnTime; time += Clock::FrameTime()) {
        GetObject().SetRotation(Lerp(from, to, time / m_turnTime));
        co_await NextFrame();
    }
    GetObject().SetRotation(to);
    m_facing = newDir;
}

Routine MultiLanePatrolEnemy::MoveToLane(LightweightTransform from, Vector3 to, Track::Lane lane) {
    const Quaternion rotation = m_enemy->CalculateRotationOnSpline(m_facing, from.Orientation());
    for (float time = 0, progress = 0; progress < 1 && !m_enemy->IsFrozen();) {
        time += Clock::FrameTime();
        progress = time < m_laneChangeDuration ? time / m_laneChangeDuration : 1;
        if (progress > 0.5f) m_lane = lane;
        GetObject().SetPose(Lerp(from.Location(), to, m_movementCurve.Evaluate(progress)), rotation);
        co_await NextFrame();
    }
}
