#pragma once
#include "run/cameras/CameraType.h"
#include "shell/gestures/CartesianDir.h"

// The camera for spring jumps. Circles around the runner while the player swipes, and moves behind the runner for the
// descent.
class CameraTypeSpring : public CameraType {
public:
    bool EnableSmoothing() const override { return false; }
    void OnActive() override;
    void OnInactive() override;

private:
    // A hint for the player: the view moves a little in the direction of the expected swipe, and back.
    struct GestureHint {
        bool growing = false;
        CartesianDir direction = CartesianDir::None;
        float time = 0, share = 0;
    };

    void OnCreate() override;
    void Event_OnSpringDescent(float) { m_isSpringDescentStarted = true; }
    void Event_OnSpringEnd();
    void Event_SpringGestureFailure();
    void Event_CharacterLoaded();
    void Event_MotionSpringGestureWindowStarted(CartesianDir direction);
    void Event_MotionSpringGestureWindowEnded();
    void Event_MotionSpringStateEntered();
    void Event_CharacterUnloadStart() { StopRoutines(); }

    Routine IdleLoop();
    Routine Fly();
    RoutineOf<float> MoveToOrbitStart();
    RoutineOf<float> OrbitZolt(float time);
    Routine OrbitDescent(float startTime);
    Routine PendingGestureWindowActivation();
    Routine FailureCameraFeedback();

    float Period() const { return 360 / m_orbitAngularVelocity; }
    bool MayDescend() const { return m_isSpringDescentStarted && !m_shakingHead; }
    bool IsFacingDancer() const; // true while the runner dances and is turned to face the camera
    Vector3 HeadPosition() const;
    Vector3 CalculateOrbitPosAtTime(float time);
    Vector3 UpdateGestureHint();
    void UpdateCamera(Vector3 position, Vector3 aimOffset);
    void RotateAllCharacterMeshes(Quaternion rotation);

    std::string m_zoltHeadBoneName;
    float m_orbitUpOffset = -3, m_orbitRadius = 2, m_orbitAngularVelocity = 180;
    float m_lookAtVerticalOffset = 0, m_posVerticalOffset = 0;
    float m_climbSmoothing = 20, m_decendSmoothing = 20;
    Curve m_climbYOffset;
    Curve m_orbitAngularVelocityMultiplier;                          // input: progress of one orbit (0 to 1)
    Curve m_descentYOffset, m_descentAngularVelocityMultiplierToEnd; // input: progress of the descent (0 to 1)
    float m_descentLookAhead = 15, m_descentLookAheadSmoothSpeed = 1;
    Curve m_failureHeadshakeLateralOffsetOverTime;
    float m_failureHeadshakeLateralOffsetMagnitude = 0.2f;
    float m_GestureHintOffsetMagnitude = 0.2f, m_hintingGestureAnimDuration = 1, m_hintingGestureRestoreDuration = 0.5f;

    Ref<Object> m_vriskShieldTransform, m_headStartTransform; // effects that turn with the character's body
    Vector3 m_originalZoltForward;
    float m_verticalHeadToBaseDistance = 0;
    Ref<Running> m_shakingHead;
    bool m_isSpringDescentStarted = false, m_dancing = false;
    float m_headshakeOffset = 0;
    GestureHint m_hint;

    DESCRIBE(CameraTypeSpring, CameraType, m_zoltHeadBoneName, m_orbitUpOffset, m_orbitRadius, m_orbitAngularVelocity,
             m_lookAtVerticalOffset, m_posVerticalOffset, m_climbSmoothing, m_decendSmoothing, m_climbYOffset,
             m_orbitAngularVelocityMultiplier, m_descentYOffset, m_descentAngularVelocityMultiplierToEnd,
             m_descentLookAhead, m_descentLookAheadSmoothSpeed, m_failureHeadshakeLateralOffsetOverTime,
             m_failureHeadshakeLateralOffsetMagnitude, m_GestureHintOffsetMagnitude, m_hintingGestureAnimDuration,
             m_hintingGestureRestoreDuration)
};
