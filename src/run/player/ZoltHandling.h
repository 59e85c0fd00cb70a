#pragma once
#include "run/player/jumps/JumpAnimationCurve.h"
#include "run/player/jumps/JumpCurve.h"

// Settings of the runner's movement, and values calculated from them. Available even before a character is loaded,
// because the track generator needs them. Reached as Zolt::Handling().
class ZoltHandling : public Component {
public:
    // Durations and speeds of a roll. First the runner spins up at running speed, and then rolls at `spinVelocity` or
    // faster.
    struct RollStats {
        float duration, startVelocity, spinUpDuration, spinUpVelocity, spinVelocity, distanceCovered;
    };

    // True from the start of a run until the HUD is shown. In this time, m_preRunSpeed and m_preRunSmoothing apply.
    bool PreRunInProgress() const { return m_preRunInProgress; }
    float PercentDistanceZoltEnters() const { return m_percentDistanceZoltEnters; }
    const Curve& ZoltIntroMovementCurve() const { return m_zoltIntroMovementCurve; }
    const Curve& ZoltIntroAudioCurve() const { return m_zoltIntroAudioCurve; }

    float StartSpeed() const { return m_preRunInProgress ? m_preRunSpeed : m_startSpeed; }
    float SpeedSmoothing() const { return m_preRunInProgress ? m_preRunSmoothing : m_speedSmoothing; }
    float GameplayAcceleration() const { return m_gameplayAccelerationPerMinute / 60; }
    float RewindSpeedModifier() const { return m_rewindSpeedMofier; }
    float CalculateVelocityAt(float time) const { return SpeedAfter(StartSpeed(), time); }
    // Returns the runner's normal speed after `time` seconds of a run, also while m_preRunSpeed applies.
    float RunSpeedAt(float time) const { return SpeedAfter(m_startSpeed, time); }
    float CalculatePositionDelta(float windowStartTime, float windowDuration) const;

    float StrafeDuration() const { return m_strafeDuration; }
    float DoubleStrafeCutoffTime() const { return m_doubleStrafeCutoffTime; }
    float AirStrafeDurationMultiplier() const { return m_airStrafeDurationMultiplier; }
    float AirStrafeSmoothness() const { return m_airStrafeSmoothness; }

    float JumpDuration() const { return m_jumpDuration; }
    void SetJumpDuration(float duration) { m_jumpDuration = duration; }
    float JumpHeight() const { return m_jumpHeight; }
    void SetJumpHeight(float height) { m_jumpHeight = height; }
    float GetJumpLength(float speed) const { return m_jumpDuration * speed; }
    JumpCurve CreateJump() const { return {m_jumpHeight, m_jumpDuration}; }
    float DiveSpeed() const { return m_diveSpeed; }

    float AttackSpeed() const { return m_attackSpeed; }
    bool AttackAccelerationEnabled() const { return m_attackAccelerationEnabled; }
    float AttackAcceleration() const { return m_attackAcceleration; }

    bool InstantVriskSpeedGain() const { return m_instantVriskSpeedGain; }
    float TimeToVriskMaxSpeed() const { return m_timeToVriskMaxSpeed; }
    bool InstantVriskSpeedLoss() const { return m_instantVriskSpeedLoss; }
    float TimeToVriskNormalSpeed() const { return m_timeToVriskNormalSpeed; }
    // Extra speed during a boost, as a multiple of the normal speed: 1 doubles the speed.
    float VriskSpeedMultiplier() const { return m_vriskSpeedMultiplier; }
    float HeadstartSpeedMultiplier() const { return m_headstartSpeedMultiplier; }
    float SuperHeadstartSpeedMultiplier() const { return m_superHeadstartSpeedMultiplier; }
    float SetPieceVriskPadSpeedMultiplier() const { return m_setPieceVriskPadSpeedMultiplier; }

    float RollDuration() const { return m_rollDuration; }
    void SetRollDuration(float duration) { m_rollDuration = duration; }
    float RollBoostSpeedModifier() const { return m_rollBoostSpeedModifier; }
    void SetRollBoostSpeedModifier(float factor) { m_rollBoostSpeedModifier = factor; }
    // Seconds by which each further swipe extends a roll. Not a percentage, despite the name.
    float RollBoostTimeIncrementPercent() const { return m_rollBoostTimeIncrementPercent; }
    void SetRollBoostTimeIncrementPercent(float seconds) { m_rollBoostTimeIncrementPercent = seconds; }
    int RollMaxNumBoosts() const { return m_rollMaxNumBoosts; }
    void SetRollMaxNumBoosts(int boosts) { m_rollMaxNumBoosts = boosts; }
    void SetRollDurationProportionSpinningUp(float share) { m_rollDurationProportionSpinningUp = share; }
    void SetRollSpeedCurve(Curve curve) { m_rollSpeedCurve = std::move(curve); }
    float RollCoolDownDuration() const { return m_rollCoolDownDuration; }
    float SafeUnrollTimeWindow() const { return m_safeUnrollTimeWindow; }
    float EvaluateRollSpeed(float fraction) const { return m_rollSpeedCurve.Evaluate(fraction); }
    bool CanRoll(float timeNotRolling, int boostsUsed) const;
    RollStats CalculateRollStats(float currentGameTime) const;

    // Returns the height curve for a spring jump that starts at this height. Call this only after the previous spring
    // jump has ended, because all spring jumps share one curve.
    JumpAnimationCurve GetNewSpringJumpCurve(float heightAboveLowGround);
    // Seconds that the player has for each swipe during a spring jump. Input: difficulty level.
    const Curve& SpringGestureWindow() const { return m_springGestureWindow; }
    float PostGestureDelay() const { return m_postGestureDelay; }
    int GesturesPerSpring() const { return m_gesturesPerSpring; }

    float StumbleDuration() const { return m_stumbleDuration; }
    float StumblePenetrationDistance() const { return m_stumblePenetrationDistance; }
    float InvulnerableDuration() const { return m_invulnerableDuration; }
    float SplatRestitution() const { return m_splatRestitution; }
    void SetSplatRestitution(float share) { m_splatRestitution = share; }
    float PostDeathPoseDuration() const { return m_postDeathPoseDuration; }
    void SetPostDeathPoseDuration(float duration) { m_postDeathPoseDuration = duration; }

protected:
    void OnCreate() override;

private:
    void Event_OnNewGameStarted() { m_preRunInProgress = true; }
    void Event_OnNewGameHudShown() { m_preRunInProgress = false; }
    float SpeedAfter(float start, float time) const {
        return std::min(start + GameplayAcceleration() * time, m_topSpeed);
    }

    float m_percentDistanceZoltEnters = 0.9f;
    Curve m_zoltIntroMovementCurve, m_zoltIntroAudioCurve;

    float m_startSpeed = 30, m_preRunSpeed = 15;
    float m_speedSmoothing = 3, m_preRunSmoothing = 5;
    float m_gameplayAccelerationPerMinute = 3;
    float m_topSpeed = 199; // must stay below 200: a faster runner could miss springs on slow devices
    float m_rewindSpeedMofier = 4;

    float m_strafeDuration = 1, m_doubleStrafeCutoffTime = 0.6f;
    float m_airStrafeDurationMultiplier = 0.5f, m_airStrafeSmoothness = 5;
    float m_jumpDuration = 10, m_jumpHeight = 10, m_diveSpeed = 20;

    float m_attackSpeed = 30, m_attackAcceleration = 1;
    bool m_attackAccelerationEnabled = false;

    bool m_instantVriskSpeedGain = false, m_instantVriskSpeedLoss = false;
    float m_timeToVriskMaxSpeed = 0.3f, m_timeToVriskNormalSpeed = 0.3f;
    float m_vriskSpeedMultiplier = 2, m_headstartSpeedMultiplier = 2, m_superHeadstartSpeedMultiplier = 2;
    float m_setPieceVriskPadSpeedMultiplier = 2;

    float m_rollDuration = 4, m_rollDurationProportionSpinningUp = 0.4f;
    float m_rollBoostSpeedModifier = 1.5f, m_rollBoostTimeIncrementPercent = 0.5f;
    Curve m_rollSpeedCurve = Curve::Line(0, 0, 1, 1);
    int m_rollMaxNumBoosts = 3;
    float m_rollCoolDownDuration = 1, m_safeUnrollTimeWindow = 0.5f;

    Curve m_springHeight, m_springGestureWindow;
    float m_postGestureDelay = 1.5f;
    int m_gesturesPerSpring = 3;

    float m_stumbleDuration = 3, m_stumblePenetrationDistance = 0.1f, m_invulnerableDuration = 1;
    float m_splatRestitution = 0.5f, m_postDeathPoseDuration = 1;

    bool m_preRunInProgress = false;

    DESCRIBE(ZoltHandling, Component, m_percentDistanceZoltEnters, m_zoltIntroMovementCurve, m_zoltIntroAudioCurve,
             m_startSpeed, m_preRunSpeed, m_speedSmoothing, m_preRunSmoothing, m_gameplayAccelerationPerMinute,
             m_topSpeed, m_rewindSpeedMofier, m_strafeDuration, m_doubleStrafeCutoffTime, m_airStrafeDurationMultiplier,
             m_airStrafeSmoothness, m_jumpDuration, m_jumpHeight, m_diveSpeed, m_attackSpeed, m_attackAcceleration,
             m_attackAccelerationEnabled, m_instantVriskSpeedGain, m_instantVriskSpeedLoss, m_timeToVriskMaxSpeed,
             m_timeToVriskNormalSpeed, m_vriskSpeedMultiplier, m_headstartSpeedMultiplier,
             m_superHeadstartSpeedMultiplier, m_setPieceVriskPadSpeedMultiplier, m_rollDuration,
             m_rollDurationProportionSpinningUp, m_rollBoostSpeedModifier, m_rollBoostTimeIncrementPercent,
             m_rollSpeedCurve, m_rollMaxNumBoosts, m_rollCoolDownDuration, m_safeUnrollTimeWindow, m_springHeight,
             m_springGestureWindow, m_postGestureDelay, m_gesturesPerSpring, m_stumbleDuration,
             m_stumblePenetrationDistance, m_invulnerableDuration, m_splatRestitution, m_postDeathPoseDuration)
};
