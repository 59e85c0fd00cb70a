#pragma once
#include "engine/animation/Animator.h"
#include "run/player/MovementInfo.h"

class Enemy;

// Where an enemy looks. Forwards is at the oncoming runner; left and right are the runner's.
ENUMERATION(Direction_2D, Forwards, Right, Backwards, Left)

// One way in which an enemy can act once it is placed. It stands on the object of the Enemy, which calls it.
class BaseEnemyBehaviour : public Component {
public:
    // By how much the runner is faster than at the start of a run, for which all ranges are authored: they grow with
    // his speed, so that he always has as long to see what an enemy does, and to answer.
    static float Haste();

    // It may move while it is between these distances ahead of the runner.
    struct MovementRange {
        float nearest, farthest;
    };

    virtual Track::Lane EnemyGetLane() const = 0;
    virtual bool ShouldLaneBeAlwaysValid() const { return false; }
    virtual std::optional<MovementRange> GetMovementRange() const { return {}; }
    virtual float SpawnScale() const { return 1; }

    void EnemyOnPlace();
    // Placed, and whenever its piece of track comes back: with the piece go its routines.
    void StartActing() { StartRoutine(Act()); }
    virtual void EnemyOnZoltMovement(const MovementInfo& info);
    virtual void EnemyOnZoltKill() {}
    virtual void EnemyOnDeath() {}
    // It was killed, or goes back to its pool.
    virtual void EnemyOnRetire();
    // Whether it may go back now that its piece of track has gone.
    virtual bool CanBeDestroyed() const { return true; }

    // For the TargetManager.
    float NearRange() const { return m_nearRange; }
    float NearRangeAir() const { return m_nearRangeAir; }
    float TargetScaleRange() const { return m_targetScaleRange; }
    virtual float FarRange() const { return m_farRange; }

    CallbackList<bool>& OnVisible() { return m_onVisible; }

protected:
    void OnCreate() override;
    virtual void EnemyStartBehaviour() = 0;
    virtual Routine Act() { co_return; }

    // A model need not know all triggers, nor have an animator.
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
