#pragma once
#include "run/player/ZoltHandling.h"
#include "run/player/states/ground/MotionBallState.h"

// The roll: spins up, then moves fast, and ends only where it is safe to stand up. Further swipes make it longer.
class MotionRollState final : public MotionBallState {
public:
    static int RollCount();
    static bool IsSafeToUnroll();

    void Enter() override;
    void Exit() override;
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;

    Next OnJump() override;
    Next OnRoll() override;
    Next OnAttack(Vector2) override { return OnRoll(); }
    Next OnStumble() override;
    Next OnSetPiece() override;

private:
    void PowerUp();
    void Roll();
    void AddBoost();
    void ShowCharge() const;
    float PeakVelocity() const;

    ZoltHandling::RollStats m_stats{};
    bool m_poweringUp = true;
    float m_elapsedTime = 0; // seconds in the current phase (spin-up or rolling)
    // Seconds of rolling after the spin-up. Further swipes extend m_rollDuration, but m_initialRollDuration stays the
    // same.
    float m_rollDuration = 0, m_initialRollDuration = 0;
    bool m_stepDownPFXPlayed = false;
    bool m_cancelRollAnimOnExit = true;
};
