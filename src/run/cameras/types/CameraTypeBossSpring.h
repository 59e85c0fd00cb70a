#pragma once
#include "run/cameras/CameraType.h"

// The view of the spring jump to a boss. Looks over the runner's shoulder during the attack, and later circles around
// the runner.
class CameraTypeBossSpring : public CameraType {
public:
    bool EnableSmoothing() const override { return false; }
    void OnActive() override;
    void OnInactive() override { StopRoutines(); }

private:
    void OnCreate() override;
    void Event_OnSpringDescent(float) { m_isSpringDescentStarted = true; }
    void Event_OnSpringEnd();
    void Event_BossSpringGestureSuccess();
    void Event_BossSpringGestureFailure();
    void Event_CharacterUnloadStart() { StopRoutines(); }

    Routine IdleLoop();
    Routine MoveToAttack();
    Routine OrbitZolt(float smoothing);
    Routine OrbitDescent(float startTime);
    Routine FailureCameraFeedback();

    bool IsFollowed() const;
    float Period() const { return 360 / std::abs(m_orbitAngularVelocity); }
    Vector3 HeadPosition() const;
    Vector3 CalculateOrbitPosAtTime(float radius, float angularVelocity, float time) const;

    // Set in the content files
    std::string m_zoltHeadBoneName;
    float m_orbitUpOffset = -3;
    float m_orbitAttackRadius = 5, m_orbitAttackAngularVelocity = 40, m_orbitTime = 1, m_orbitFwdOffset = 0;
    float m_orbitRadius = 1.5f, m_orbitAngularVelocity = 90;
    float m_climbSmoothing = 20, m_decendSmoothing = 20;
    Curve m_orbitAngularVelocityMultiplier;                          // input: progress of one orbit (0 to 1)
    Curve m_descentYOffset, m_descentAngularVelocityMultiplierToEnd; // input: progress of the descent (0 to 1)
    float m_descentLookAhead = 15, m_descentLookAheadSmoothSpeed = 1;
    Curve m_failureHeadshakeLateralOffsetOverTime;
    float m_failureHeadshakeLateralOffsetMagnitude = 0.2f;

    float m_currentOrbitTime = 0;
    bool m_isSpringDescentStarted = false;
    Ref<Running> m_shakingHead;
    float m_headshakeOffset = 0;

    DESCRIBE(CameraTypeBossSpring, CameraType, m_zoltHeadBoneName, m_orbitUpOffset, m_orbitAttackRadius,
             m_orbitAttackAngularVelocity, m_orbitTime, m_orbitFwdOffset, m_orbitRadius, m_orbitAngularVelocity,
             m_climbSmoothing, m_decendSmoothing, m_orbitAngularVelocityMultiplier, m_descentYOffset,
             m_descentAngularVelocityMultiplierToEnd, m_descentLookAhead, m_descentLookAheadSmoothSpeed,
             m_failureHeadshakeLateralOffsetOverTime, m_failureHeadshakeLateralOffsetMagnitude)
};
