#pragma once
#include "engine/animation/Animator.h"
#include "run/player/MovementInfo.h"

class Enemy;

// Direction in which an enemy looks. Forwards is towards the runner; left and right are as seen by the runner.
ENUMERATION(Direction_2D, Forwards, Right, Backwards, Left)

// Base class for the ways in which enemies move and act. The Enemy component on the same object calls the functions of
// this class.
class BaseEnemyBehaviour : public Component {
public:
    // An enemy moves only while its distance ahead of the runner is in this range.
    struct MovementRange {
        float nearest, farthest;
    };

    virtual Track::Lane EnemyGetLane() const = 0;
    virtual bool ShouldLaneBeAlwaysValid() const { return false; }
    virtual std::optional<MovementRange> GetMovementRange() const { return {}; }
    virtual float SpawnScale() const { return 1; }

    void EnemyOnPlace();
    // Starts the enemy's movement. Called when the enemy is placed, and whenever its object is activated again, because
    // deactivating an object stops its routines.
    void StartActing() { StartRoutine(Act()); }
    virtual void EnemyOnZoltMovement(const MovementInfo& info);
    virtual void EnemyOnZoltKill() {}
    virtual void EnemyOnDeath() {}
    // Called when the enemy has been killed or returns to its pool.
    virtual void EnemyOnRetire();
    // False if the enemy must not return to its pool yet, although its track segment has been removed.
    virtual bool CanBeDestroyed() const { return true; }

    // Minimum distance to this enemy at which a runner on the ground can attack it.
    float NearRange() const { return m_nearRange; }
    float NearRangeAir() const { return m_nearRangeAir; }
    float TargetScaleRange() const { return m_targetScaleRange; }
    float FarRange() const { return m_farRange; }

    CallbackList<bool>& OnVisible() { return m_onVisible; }

protected:
    void OnCreate() override;
    virtual void EnemyStartBehaviour() = 0;
    virtual Routine Act() { co_return; }

    // Does nothing if the model has no animator or no such trigger.
    void SetAnimationTrigger(std::string_view trigger) const;
    Direction_2D InitialHeading() const;
    Track::Lane LaneOfPlacement() const;

    Ref<Enemy> m_enemy;

private:
    Ref<Animator> m_animator;
    float m_nearRange = 4.5f, m_nearRangeAir = 4.5f, m_targetScaleRange = 12.5f, m_farRange = 20;
    float m_prepareRange = 4;
    std::string m_prepareTrigger = "prepare";
    CallbackList<bool> m_onVisible;

    bool m_prepared = false;

    DESCRIBE(BaseEnemyBehaviour, Component, m_animator, m_nearRange, m_nearRangeAir, m_targetScaleRange, m_farRange,
             m_prepareRange, m_prepareTrigger, m_onVisible)
};
