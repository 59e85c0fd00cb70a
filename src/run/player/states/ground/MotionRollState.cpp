#include "run/player/states/ground/MotionRollState.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "progress/stats/StatListener.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/ZoltAudioControl.h"
#include "run/player/states/air/MotionJumpState.h"
#include "run/player/states/ground/MotionStumbleState.h"
#include "run/track/generation/TrackGenerator.h"

namespace {

constexpr TrackEntity::Kind unsafeEntityTypes = TrackEntity::GroundEnemy | TrackEntity::RollUnderEntity;
constexpr float unsafeBehind = 2;
constexpr float stepDownTimePerCharge = 0.3f;

}

int MotionRollState::RollCount() { return GetPhysics().RollBoosts(); }

bool MotionRollState::IsSafeToUnroll() {
    const ZoltSplineTracker& runner = Runner();
    const float ahead = runner.Speed() * Handling().SafeUnrollTimeWindow();
    return !runner.GetTrack()->Info().IsEntityInRange(unsafeEntityTypes, runner.TrackPosition() - unsafeBehind,
                                                      runner.TrackPosition() + ahead, runner.GetLane());
}

void MotionRollState::Enter() {
    m_stats = Handling().CalculateRollStats(AppModes::TimeInGame());
    m_rollDuration = m_initialRollDuration = m_stats.duration - m_stats.spinUpDuration;
    m_poweringUp = GetPhysics().TimeSpentNotRolling() >= Handling().RollCoolDownDuration();
    if (m_poweringUp) {
        GetPhysics().SetRollBoosts(0);
    } else {
        // A roll soon after another roll is short: skip the normal duration, so that only the time added by AddBoost()
        // is left.
        m_elapsedTime = m_rollDuration;
        AddBoost();
    }
    GetPhysics().ClearJump();

    AnimatingObject().Send("StartRollAnim", Vector2(m_stats.spinUpDuration, PeakVelocity()));
    EventDispatch::GenerateEvent("EnterMotionRollState");
    ShowCharge();
    StatListener::InvokeStat(StatListener::StatType::Roll);
}

void MotionRollState::Exit() {
    Zolt::AudioControl()->StopRollSpinUpSFX();
    if (m_cancelRollAnimOnExit) AnimatingObject().Send("StopRollAnim");
    EventDispatch::GenerateEvent("ExitMotionRollState");
}

LightweightTransform MotionRollState::CalculateNewTransform(const TransformParameters& frame) {
    if (m_poweringUp) PowerUp();
    else Roll();
    m_elapsedTime += Clock::FrameTime();
    GetPhysics().SetAccelerationOverride(ZoltPhysics::instantly);
    GetPhysics().SetTimeSpentNotRolling(0);
    if (frame.overGap) MeetGap(Zolt::IsBoosting(), true);
    return RollOn(frame);
}

void MotionRollState::PowerUp() {
    GetPhysics().SetTargetSpeed(m_stats.spinUpVelocity);
    if (m_elapsedTime <= m_stats.spinUpDuration) return;
    Zolt::AudioControl()->PlayRollGoSFX();
    m_poweringUp = false;
    m_elapsedTime = 0;
}

void MotionRollState::Roll() {
    const float progress = m_elapsedTime / m_initialRollDuration;
    const float surge = progress < 1 ? Handling().EvaluateRollSpeed(progress) : 0;
    GetPhysics().SetTargetSpeed(Lerp(m_stats.spinVelocity, PeakVelocity(), surge));
    if (m_elapsedTime > m_rollDuration && IsSafeToUnroll()) return StateMachine().PopTopState();

    const bool nearsEnd = m_elapsedTime > m_rollDuration - float(RollCount() + 1) * stepDownTimePerCharge;
    if (nearsEnd && !std::exchange(m_stepDownPFXPlayed, true)) EventDispatch::GenerateEvent("LeavingRollState");
}

float MotionRollState::PeakVelocity() const { return m_stats.spinVelocity * Handling().RollBoostSpeedModifier(); }

void MotionRollState::AddBoost() {
    m_stepDownPFXPlayed = false;
    m_rollDuration += Handling().RollBoostTimeIncrementPercent();
    GetPhysics().SetRollBoosts(RollCount() + 1);
}

void MotionRollState::ShowCharge() const {
    Zolt::AudioControl()->PlayRollSpinUpSFX(RollCount());
    EventDispatch::GenerateEvent("SpinballCharge", RollCount() + 1);
}

MotionState::Next MotionRollState::OnRoll() {
    if (RollCount() >= Handling().RollMaxNumBoosts()) return {};
    AddBoost();
    Zolt::AudioControl()->StopRollSpinUpSFX();
    ShowCharge();
    return {};
}

MotionState::Next MotionRollState::OnJump() {
    return Zolt::IsBoosting() ? nullptr : std::make_unique<MotionJumpState>();
}

MotionState::Next MotionRollState::OnStumble() { return std::make_unique<MotionStumbleState>(); }

MotionState::Next MotionRollState::OnSetPiece() {
    m_cancelRollAnimOnExit = false;
    return MotionState::OnSetPiece();
}
