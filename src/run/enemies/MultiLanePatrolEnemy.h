#pragma once
#include "run/enemies/BaseEnemyBehaviour.h"

// An enemy that walks from lane to lane once the runner comes near.
class MultiLanePatrolEnemy : public BaseEnemyBehaviour {
public:
    Track::Lane EnemyGetLane() const override { return m_lane; }
    std::optional<MovementRange> GetMovementRange() const override {
        return MovementRange{m_movementDisallowDistance, m_distanceToStartMoving};
    }

private:
    void EnemyStartBehaviour() override;
    Routine Act() override;
    Routine PrepareMovement();
    Routine UpdateRotation(Direction_2D newDir, Quaternion splineRotation);
    Routine MoveToLane(LightweightTransform from, Vector3 to, Track::Lane lane);
    Track::Lane FindNextWaypoint(Track::Lane from) const;

    std::string m_attackTrigger = "attack", m_idleTrigger = "idle", m_walkTrigger = "walk";
    std::string m_turnLeftTrigger = "left", m_turnRightTrigger = "right";
    float m_turnTime = 0.6f, m_laneChangeDuration = 3;
    Curve m_movementCurve = Curve::Ease(0, 0, 1, 1);
    float m_movementDisallowDistance = 0, m_distanceToStartMoving = 30;
    bool m_moveOneWaypointOnly = false;

    Track::Lane m_lane = Track::Lane::Middle; // changes halfway between two lanes
    Direction_2D m_facing = Direction_2D::Forwards;

    DESCRIBE(MultiLanePatrolEnemy, BaseEnemyBehaviour, m_attackTrigger, m_idleTrigger, m_walkTrigger, m_turnLeftTrigger,
             m_turnRightTrigger, m_turnTime, m_laneChangeDuration, m_movementCurve, m_movementDisallowDistance,
             m_distanceToStartMoving, m_moveOneWaypointOnly)
};
