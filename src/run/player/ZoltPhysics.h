#pragma once
#include "engine/scene/WorldSettings.h"
#include "run/player/jumps/JumpAnimationCurve.h"
#include "run/player/jumps/JumpCurve.h"

// The runner's speed along the track and his height in a jump. The runner makes a new one at every reset.
class ZoltPhysics {
public:
    static constexpr int zoltLayer = 16, trackCollisionLayer = 19, obstacleLayer = 20;
    static constexpr int gapCollisionLayer = 24, gapTriggerLayer = 25;
    static constexpr float collisionRadius = 0.4f, collisionDiameter = 2 * collisionRadius;
    static constexpr float startSpeed = 10;
    // As an acceleration: the target speed holds at once.
    static constexpr float instantly = 9999999;

    ZoltPhysics();

    void PreUpdate();   // before the states run
    void UpdateSpeed(); // after them

    float CurrentSpeed() const { return m_currentSpeed; }
    float IdealSpeed() const { return m_idealSpeed; } // what the time in the run calls for
    float TargetSpeed() const { return m_targetSpeed; }
    // These two hold for one update: a state that wants them sets them in every frame.
    void SetTargetSpeed(float speed);
    void SetAccelerationOverride(float acceleration) { m_overrideAcceleration = acceleration; }
    void HaltZolt() { m_currentSpeed = 0; }
    void ResetVrisk();
    // He gets back to speed twice as fast.
    void OnRespawn() { m_accelerationBoostFactor = 2; }

    void StartJump();
    void StartJump(const JumpAnimationCurve& curve);
    // From the apex of an ordinary jump.
    void StartFall();
    // True once the jump is over. With `pauseHalfway` he hangs at the apex.
    bool UpdateJump(bool pauseHalfway);
    void ClearJump() { m_jump = std::monostate(); }
    bool IsJumping() const { return Jump(); }
    float JumpHeight() const { return IsJumping() ? m_currentJumpHeight : 0; }
    void SetJumpHeight(float height) { m_currentJumpHeight = height; }
    float TimeInJump() const { return m_jumpTime; }
    float JumpDuration() const { return IsJumping() ? Jump()->JumpDuration() : 0; }
    float JumpTimeRemaining() const { return JumpDuration() - m_jumpTime; }
    float JumpProgress() const { return InverseLerp(0, JumpDuration(), m_jumpTime); }

    // Rolls that follow each other closely count as boosts of the first, of which there are only so many.
    float TimeSpentNotRolling() const { return m_timeSpentNotRolling; }
    void SetTimeSpentNotRolling(float time) { m_timeSpentNotRolling = time; }
    int RollBoosts() const { return m_rollBoosts; }
    void SetRollBoosts(int boosts) { m_rollBoosts = boosts; }

    // For the tutorial, which slows the game and holds a jump while it explains.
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
    float m_vriskTimer = 0; // since the boost began, or ended
    float m_vriskSpeed = 0, m_lastTargetVriskSpeed = 0;

    std::variant<std::monostate, JumpCurve, JumpAnimationCurve> m_jump;
    float m_jumpTime = 0, m_currentJumpHeight = 0;

    float m_timeSpentNotRolling;
    int m_rollBoosts = 0;
};
