#pragma once
#include "run/cameras/types/CameraTypeOrbit.h"
#include "shell/gestures/CartesianDir.h"

// The camera for spring jumps. Circles around the runner while the player swipes, and moves behind the runner for the
// descent.
class CameraTypeSpring : public CameraTypeOrbit {
public:
    void OnInactive() override;

private:
    // A hint for the player: the view moves a little in the direction of the expected swipe, and back.
    struct GestureHint {
        bool growing = false;
        CartesianDir direction = CartesianDir::None;
        float time = 0, share = 0;
    };

    void OnCreate() override;
    void Event_SpringGestureFailure();
    void Event_CharacterLoaded() override;
    void Event_MotionSpringGestureWindowStarted(CartesianDir direction);
    void Event_MotionSpringGestureWindowEnded();
    void Event_MotionSpringStateEntered();

    Routine Fly() override;
    RoutineOf<float> MoveToOrbitStart();
    RoutineOf<float> OrbitZolt(float time);
    Routine PendingGestureWindowActivation();

    bool IsFacingDancer() const; // true while the runner dances and is turned to face the camera
    Vector3 CalculateOrbitPosAtTime(float time) override;
    float AimHeight() const override;
    void OnDescending() override;
    void OnDescended() override;
    Vector3 UpdateGestureHint();
    void UpdateCamera(Vector3 position, Vector3 aimOffset);
    std::array<Ref<Object>, 3> CharacterMeshes() const;
    void RotateAllCharacterMeshes(Vector3 angles);

    float m_lookAtVerticalOffset = 0, m_posVerticalOffset = 0;
    Curve m_climbYOffset;
    float m_GestureHintOffsetMagnitude = 0.2f, m_hintingGestureAnimDuration = 1, m_hintingGestureRestoreDuration = 0.5f;

    Ref<Object> m_vriskShieldTransform, m_headStartTransform; // effects that turn with the character's body
    Vector3 m_originalZoltForward;
    float m_verticalHeadToBaseDistance = 0;
    bool m_dancing = false;
    Vector3 m_turnBackVelocity;
    GestureHint m_hint;

    DESCRIBE(CameraTypeSpring, CameraTypeOrbit, m_lookAtVerticalOffset, m_posVerticalOffset, m_climbYOffset,
             m_GestureHintOffsetMagnitude, m_hintingGestureAnimDuration, m_hintingGestureRestoreDuration)
};
