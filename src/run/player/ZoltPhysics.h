#pragma once
#include "engine/scene/WorldSettings.h"
#include "run/player/jumps/JumpAnimationCurve.h"
#include "run/player/jumps/JumpCurve.h"

// The runner's speed along the track and height in a jump. Created anew at every reset.
class ZoltPhysics {
public:
    static constexpr int zoltLayer = 16, trackCollisionLayer = 19, obstacleLayer = 20;
    static constexpr int gapCollisionLayer = 24, gapTriggerLayer = 25;
    static constexpr float collisionRadius = 0.4f, collisionDiameter = 2 * collisionRadius;
    static constexpr float startSpeed = 10;
    // An acceleration so high that the target speed is reached at once.
    static constexpr float instantly = 9999999;

    ZoltPhysics();

    void PreUpdate();   // calculates the runner's speed without boosts; call before the motion states are updated
    void UpdateSpeed(); // call after the motion states are updated

    float CurrentSpeed() const { return m_currentSpeed; }
    float IdealSpeed() const { return m_idealSpeed; } // normal speed at this time of the run, without boosts
    float TargetSpeed() const { return m_targetSpeed; }
    // Overrides the target speed for one frame only: a motion state must call this in every frame.
    void SetTargetSpeed(float speed);
    void SetAccelerationOverride(float acceleration) { m_overrideAcceleration = acceleration; }
    void HaltZolt() { m_currentSpeed = 0; }
    void ResetVrisk();
    // Doubles the acceleration until the runner is back at the target speed.
    void OnRespawn() { m_accelerationBoostFactor = 2; }

    void StartJump();
    void StartJump(const JumpAnimationCurve& curve);
    // Starts an ordinary jump at its highest point, so that the runner only falls.
    void StartFall();
    // Moves the jump on by one frame, and returns true if it is over. With `pauseHalfway`, the jump stops at its
    // highest point.
    bool UpdateJump(bool pauseHalfway);
    void ClearJump() { m_jump = std::monostate(); }
    bool IsJumping() const { return Jump(); }
    float JumpHeight() const { return IsJumping() ? m_currentJumpHeight : 0; }
    void SetJumpHeight(float height) { m_currentJumpHeight = height; }
    float TimeInJump() const { return m_jumpTime; }
    float JumpDuration() const { return IsJumping() ? Jump()->JumpDuration() : 0; }
    float JumpTimeRemaining() const { return JumpDuration() - m_jumpTime; }
    float JumpProgress() const { return InverseLerp(0, JumpDuration(), m_jumpTime); }

    // Seconds since the last roll. Used to limit how many rolls can follow each other quickly.
    float TimeSpentNotRolling() const { return m_timeSpentNotRolling; }
    void SetTimeSpentNotRolling(float time) { m_timeSpentNotRolling = time; }
    int RollBoosts() const { return m_rollBoosts; }
    void SetRollBoosts(int boosts) { m_rollBoosts = boosts; }

    // A factor for the speed of game time: 1 is normal, 0 stops the game. The tutorial slows the game down while it
    // explains something.
    static float GetZoltTimeScale();
    static void SetZoltTimeScale(float scale);
    static void SlowZolt(float percentage);
    static void AccelerateZolt(float percentage);
    static void PauseJump(bool pause);

    static bool IsZoltGrounded(const Object& ground, float heightOffset, float forwardOffset, LayerMask layers);

private:
    const IJumpCurve* Jump() const;
    void SetJumpTime(float time);
    void UpdateVriskSpeed();

    float m_currentSpeed = startSpeed, m_idealSpeed = 0, m_targetSpeed;
    bool m_isTargetSpeedOverriden = false;
    std::optional<float> m_overrideAcceleration;
    float m_accelerationBoostFactor = 1;

    bool m_vrisking = false;
    float m_vriskTimer = 0; // seconds since a boost began or ended; used to change the speed gradually
    float m_vriskSpeed = 0, m_lastTargetVriskSpeed = 0;

    std::variant<std::monostate, JumpCurve, JumpAnimationCurve> m_jump;
    float m_jumpTime = 0, m_currentJumpHeight = 0;

    float m_timeSpentNotRolling;
    int m_rollBoosts = 0;
};
