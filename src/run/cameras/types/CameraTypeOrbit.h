#pragma once
#include "run/cameras/CameraType.h"

// Base class of the cameras for spring jumps. The camera circles around the runner in the air, and ends behind the
// runner in the descent.
class CameraTypeOrbit : public CameraType {
public:
    bool EnableSmoothing() const override { return false; }
    void OnActive() override;
    void OnInactive() override { StopRoutines(); }

protected:
    void OnCreate() override;
    virtual void Event_CharacterLoaded();

    virtual Routine Fly() = 0; // moves the camera from the start of the jump
    // Returns a position on the orbit: behind the runner at time 0, and in front after half a period.
    virtual Vector3 CalculateOrbitPosAtTime(float time) = 0;
    // Called in each frame of the descent, and when the camera has arrived behind the runner.
    virtual void OnDescending() {}
    virtual void OnDescended() {}
    virtual float AimHeight() const { return 0; }
    // How far in front of the real camera this camera waits for the next jump.
    virtual float IdleOffset() const { return 0; }

    Routine OrbitDescent(float startTime);
    void ShakeHead();

    float Period() const { return 360 / m_orbitAngularVelocity; }
    float OrbitStep(float time) const; // returns by how much the orbit time grows in this frame
    bool MayDescend() const { return m_isSpringDescentStarted && !m_shakingHead; }
    bool IsShakingHead() const { return bool(m_shakingHead); }
    Vector3 HeadPosition() const;
    Vector3 HeadshakeOffset() const { return GetObject().Right() * m_headshakeOffset; }

    float m_orbitUpOffset = -3, m_orbitRadius = 2, m_orbitAngularVelocity = 180;
    float m_climbSmoothing = 20, m_decendSmoothing = 20;

private:
    void Event_OnSpringDescent(float) { m_isSpringDescentStarted = true; }
    void Event_OnSpringEnd();
    void Event_CharacterUnloadStart() { StopRoutines(); }

    Routine IdleLoop();
    void StayAtRealCamera();
    Routine FailureCameraFeedback();

    std::string m_zoltHeadBoneName;
    Curve m_orbitAngularVelocityMultiplier;                          // input: progress of one orbit (0 to 1)
    Curve m_descentYOffset, m_descentAngularVelocityMultiplierToEnd; // input: progress of the descent (0 to 1)
    // If less than this many seconds of the orbit are left, the descent takes one more full orbit.
    float m_descentStartDeadZoneDuration = 0.5f;
    float m_descentLookAhead = 15, m_descentLookAheadSmoothSpeed = 1;
    Curve m_failureHeadshakeLateralOffsetOverTime;
    float m_failureHeadshakeLateralOffsetMagnitude = 0.2f;

    bool m_isSpringDescentStarted = false;
    Ref<Running> m_shakingHead;
    float m_headshakeOffset = 0;

    DESCRIBE(CameraTypeOrbit, CameraType, m_zoltHeadBoneName, m_orbitUpOffset, m_orbitRadius, m_orbitAngularVelocity,
             m_climbSmoothing, m_decendSmoothing, m_orbitAngularVelocityMultiplier, m_descentYOffset,
             m_descentAngularVelocityMultiplierToEnd, m_descentStartDeadZoneDuration, m_descentLookAhead,
             m_descentLookAheadSmoothSpeed, m_failureHeadshakeLateralOffsetOverTime,
             m_failureHeadshakeLateralOffsetMagnitude)
};
