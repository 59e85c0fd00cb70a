#pragma once
#include "run/bosses/weapons/BossWeapon.h"

// Races up a lane at a speed of its own. It eases from its launcher onto its line of flight, and grows on the way.
class BossMissile : public BossWeapon {
public:
    void Fire(Vector3 launchPoint, const SplineTracker& bossTracker, Ref<Spline> lane, float offsetAboveSpline,
              float speed, float angularVelocity);

protected:
    void OnUpdate() override;

private:
    void UpdateTransform(float deltaTime);

    float m_growDuration = 1, m_transitionToSplineDuration = 1; // authored

    Vector3 m_localOffsetToSpawnPoint, m_offsetFromSpline;
    float m_angularVelocity = 0;
    float m_timer = 0;

    DESCRIBE(BossMissile, BossWeapon, m_growDuration, m_transitionToSplineDuration)
};
