#pragma once
#include "run/enemies/BaseEnemyBehaviour.h"

// An enemy that hides in a gap and leaps over the track when the runner comes near. The runner crosses the gap by
// attacking several in a row.
class GapEnemy : public BaseEnemyBehaviour {
public:
    // True for the last enemy on the way across a gap. After its death, a swipe no longer starts an attack.
    bool IsLastInGap() const { return m_isLastInGap; }
    void SetIsLastInGap(bool last) { m_isLastInGap = last; }

    Track::Lane EnemyGetLane() const override; // always the runner's lane
    bool ShouldLaneBeAlwaysValid() const override { return true; }
    float SpawnScale() const override { return m_modelScale; }
    void EnemyOnZoltMovement(const MovementInfo& info) override;
    void EnemyOnZoltKill() override;
    void EnemyOnDeath() override;
    void EnemyOnRetire() override;
    bool CanBeDestroyed() const override { return !m_flying; }

private:
    void EnemyStartBehaviour() override;
    Routine Act() override;
    bool ShouldLaunch() const;
    void Fly(const LightweightTransform& centre, float time);
    float SinkAt(float time) const;
    void Show(bool shown);
    void SetCounted(bool counted);
    void EndFlight();

    std::string m_attackTrigger;
    // Where the enemy is on the arc of its leap (0 to 1). Input: elapsed fraction of the leap's time.
    Curve m_animationCurve = Curve::Line(0, 0, 1, 1);
    // Easing of the enemy's height. 0 is the top of the leap, 1 the hiding place below the track.
    Curve m_jumpCurve = Curve::Line(0, 0, 1, 1);
    float m_modelScale = 2, m_triggerRange = 30;
    float m_flightDuration = 2, m_attackWindowTime = 0.5f;
    float m_halfArcDegrees = 135, m_arcRadius = 5, m_arcHeightAdjust = 0.6f;
    bool m_facePlayer = false;

    bool m_isLastInGap = false, m_flying = false;
    bool m_counted = false; // true while the TargetManager counts this enemy as flying

    DESCRIBE(GapEnemy, BaseEnemyBehaviour, m_attackTrigger, m_animationCurve, m_jumpCurve, m_modelScale, m_triggerRange,
             m_flightDuration, m_attackWindowTime, m_halfArcDegrees, m_arcRadius, m_arcHeightAdjust, m_facePlayer)
};
