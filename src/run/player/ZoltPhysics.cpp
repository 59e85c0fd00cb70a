#include "run/player/ZoltPhysics.h"
#include "common/AppModes.h"
#include "engine/physics/Physics.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/states/air/MotionJumpState.h"
#include "run/powerups/monitors/HeadstartMonitor.h"
#include "run/track/pacing/TimeScaler.h"

namespace {

constexpr float brakingFactor = 12;
constexpr float nearlyAtSpeed = 0.01f; // the target speed counts as reached if less than 1% is missing

float BoostMultiplier(const ZoltHandling& handling) {
    if (!HeadstartMonitor::IsHeadstarting()) return handling.VriskSpeedMultiplier();
    return HeadstartMonitor::IsSuperHeadstart() ? handling.SuperHeadstartSpeedMultiplier()
                                                : handling.HeadstartSpeedMultiplier();
}

float Ramp(bool instant, float time, float duration) { return instant || time >= duration ? 1 : time / duration; }

}

ZoltPhysics::ZoltPhysics()
    : m_targetSpeed(Zolt::Handling()->StartSpeed()), m_timeSpentNotRolling(Zolt::Handling()->RollCoolDownDuration()) {}

void ZoltPhysics::PreUpdate() {
    m_idealSpeed = Zolt::Handling()->CalculateVelocityAt(AppModes::TimeInGame());
    m_timeSpentNotRolling += Clock::FrameTime();
}

void ZoltPhysics::UpdateSpeed() {
    UpdateVriskSpeed();
    if (!m_isTargetSpeedOverriden) m_targetSpeed = m_idealSpeed + m_vriskSpeed;

    const float smoothing = Zolt::Handling()->SpeedSmoothing();
    const bool braking = m_targetSpeed < m_currentSpeed;
    const float acceleration =
        braking ? smoothing * brakingFactor : m_overrideAcceleration.value_or(smoothing * m_accelerationBoostFactor);
    m_currentSpeed = MoveTowards(m_currentSpeed, m_targetSpeed, acceleration * Clock::FrameTime());
    if (braking || m_targetSpeed - m_currentSpeed < m_targetSpeed * nearlyAtSpeed) m_accelerationBoostFactor = 1;

    m_isTargetSpeedOverriden = false;
    m_overrideAcceleration.reset();
}

void ZoltPhysics::UpdateVriskSpeed() {
    const ZoltHandling& handling = *Zolt::Handling();
    const bool wasVrisking = std::exchange(m_vrisking, Zolt::IsBoosting());
    m_vriskTimer = m_vrisking == wasVrisking ? m_vriskTimer + Clock::FrameTime() : 0;

    if (m_vrisking) m_lastTargetVriskSpeed = BoostMultiplier(handling) * m_idealSpeed;
    const float share =
        m_vrisking ? Ramp(handling.InstantVriskSpeedGain(), m_vriskTimer, handling.TimeToVriskMaxSpeed())
                   : 1 - Ramp(handling.InstantVriskSpeedLoss(), m_vriskTimer, handling.TimeToVriskNormalSpeed());
    m_vriskSpeed = m_lastTargetVriskSpeed * share;
}

void ZoltPhysics::SetTargetSpeed(float speed) {
    m_targetSpeed = speed;
    m_isTargetSpeedOverriden = true;
}

void ZoltPhysics::ResetVrisk() {
    m_vrisking = false;
    m_vriskSpeed = 0;
}

void ZoltPhysics::StartJump() {
    m_jump.emplace<JumpCurve>(Zolt::Handling()->CreateJump());
    SetJumpTime(0);
}

void ZoltPhysics::StartJump(const JumpAnimationCurve& curve) {
    m_jump.emplace<JumpAnimationCurve>(curve);
    SetJumpTime(0);
}

void ZoltPhysics::StartFall() {
    StartJump();
    SetJumpTime(JumpDuration() / 2);
}

bool ZoltPhysics::UpdateJump(bool pauseHalfway) {
    float time = m_jumpTime + Clock::FrameTime();
    if (pauseHalfway) time = std::min(time, JumpDuration() / 2);
    SetJumpTime(time);
    return time > JumpDuration();
}

void ZoltPhysics::SetJumpTime(float time) {
    m_jumpTime = Clamp(time, 0, JumpDuration());
    m_currentJumpHeight = IsJumping() ? Jump()->CalculateHeight(m_jumpTime) : 0;
}

const IJumpCurve* ZoltPhysics::Jump() const {
    if (const JumpCurve* ordinary = std::get_if<JumpCurve>(&m_jump)) return ordinary;
    return std::get_if<JumpAnimationCurve>(&m_jump);
}

float ZoltPhysics::GetZoltTimeScale() { return TimeScaler::Scale(); }
void ZoltPhysics::SetZoltTimeScale(float scale) { TimeScaler::SetScale(scale); }
void ZoltPhysics::SlowZolt(float percentage) { SetZoltTimeScale(std::max(1 - percentage, 0.0f)); }

void ZoltPhysics::AccelerateZolt(float percentage) {
    SetZoltTimeScale(percentage < 1 ? std::max(GetZoltTimeScale(), percentage) : 1);
}

void ZoltPhysics::PauseJump(bool pause) {
    if (!Zolt::Tracker()) return;
    if (const Ref<MotionJumpState> jump = Zolt::Tracker()->CurrentState().As<MotionJumpState>()) jump->PauseJump(pause);
}

bool ZoltPhysics::IsZoltGrounded(const Object& ground, float heightOffset, float forwardOffset, LayerMask layers) {
    const auto hasGround = [&](float ahead) {
        const Vector3 top = ground.Position() + ground.Up() * (heightOffset + 1) + ground.Forward() * ahead;
        return Physics::TestLine(top, top - ground.Up() * 2.0f, layers).has_value();
    };
    return hasGround(forwardOffset) || hasGround(-collisionDiameter);
}
