#pragma once
#include "run/cameras/types/CameraTypeOrbit.h"

// The view of the spring jump to a boss. Looks over the runner's shoulder during the attack, and later circles around
// the runner.
class CameraTypeBossSpring : public CameraTypeOrbit {
public:
    CameraTypeBossSpring();

private:
    void OnCreate() override;
    void Event_BossSpringGestureSuccess() { StartRoutine(CircleAfterWin()); }
    void Event_BossSpringGestureFailure();

    Routine Fly() override;
    Routine CircleAfterWin();
    Routine MoveToOrbit();
    Routine OrbitZolt(float startTime, bool smooth);

    Vector3 CalculateOrbitPosAtTime(float time) override;
    Vector3 CalculateOrbitPosAtTime(float radius, float angularVelocity, float time) const;
    float IdleOffset() const override;

    float m_orbitAttackRadius = 5, m_orbitAttackAngularVelocity = 40, m_orbitTime = 1, m_orbitFwdOffset = 0;

    float m_currentOrbitTime = 0;

    DESCRIBE(CameraTypeBossSpring, CameraTypeOrbit, m_orbitAttackRadius, m_orbitAttackAngularVelocity, m_orbitTime,
             m_orbitFwdOffset)
};
