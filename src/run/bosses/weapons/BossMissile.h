#pragma once
#include "run/bosses/weapons/BossWeapon.h"

// A missile that flies along a lane at its own speed. It starts at the launcher, moves over to the lane, and grows on
// the way.
class BossMissile : public BossWeapon {
public:
    void Fire(Vector3 launchPoint, const SplineTracker& bossTracker, Ref<Spline> lane, float offsetAboveSpline,
              float speed, float angularVelocity);

protected:
    void OnUpdate() override;

private:
    void UpdateTransform(float deltaTime);

    float m_growDuration = 1, m_transitionToSplineDuration = 1; // seconds

    Vector3 m_localOffsetToSpawnPoint, m_offsetFromSpline;
    float m_angularVelocity = 0;
    float m_timer = 0;

    DESCRIBE(BossMissile, BossWeapon, m_growDuration, m_transitionToSplineDuration)
};
