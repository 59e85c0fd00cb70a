#pragma once
#include "run/enemies/BaseEnemyBehaviour.h"

// An enemy that hides in a gap, leaps across the runner's path as he comes, and can be attacked at the top of its leap.
// A row of them carries him over the gap.
class GapEnemy : public BaseEnemyBehaviour {
public:
    // With its death, swipes are swipes again.
    bool IsLastInGap() const { return m_isLastInGap; }
    void SetIsLastInGap(bool last) { m_isLastInGap = last; }

    Track::Lane EnemyGetLane() const override; // whichever the runner is in
    bool ShouldLaneBeAlwaysValid() const override { return true; }
    float SpawnScale() const override { return m_modelScale; }
    float FarRange() const override;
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
    Curve m_animationCurve = Curve::Line(0, 0, 1, 1); // along the arc, over the flight
    Curve m_jumpCurve = Curve::Line(0, 0, 1, 1);      // how deep it is, by its distance in time from the attack window
    float m_modelScale = 2, m_triggerRange = 30;
    float m_flightDuration = 2, m_attackWindowTime = 0.5f;
    float m_halfArcDegrees = 135, m_arcRadius = 5, m_arcHeightAdjust = 0.6f;
    bool m_facePlayer = false;

    bool m_isLastInGap = false, m_flying = false;
    bool m_counted = false; // among the flying ones, by the TargetManager

    DESCRIBE(GapEnemy, BaseEnemyBehaviour, m_attackTrigger, m_animationCurve, m_jumpCurve, m_modelScale, m_triggerRange,
             m_flightDuration, m_attackWindowTime, m_halfArcDegrees, m_arcRadius, m_arcHeightAdjust, m_facePlayer)
};
