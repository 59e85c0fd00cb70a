#include "run/cameras/types/CameraTypeBossSpring.h"
#include "common/events/EventDispatch.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/cameras/BehindCamera.h"
#include "run/player/Zolt.h"
#include "run/player/looks/ZoltAnimationControl.h"

REGISTER_TYPE(CameraTypeBossSpring);

namespace {

constexpr float smoothingAfterWin = 0.15f, handBackTime = 0.5f;

bool HaveGesturesBegun() {
    return BossBattleSystem::CurrentPhase() && BossBattleSystem::CurrentPhase()->CurrentGesture();
}

}

void CameraTypeBossSpring::OnCreate() {
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnSpringDescent", &CameraTypeBossSpring::Event_OnSpringDescent);
    listen("OnSpringEnd", &CameraTypeBossSpring::Event_OnSpringEnd);
    listen("BossSpringGestureSuccess", &CameraTypeBossSpring::Event_BossSpringGestureSuccess);
    listen("BossSpringGestureFailure", &CameraTypeBossSpring::Event_BossSpringGestureFailure);
    listen("CharacterUnloadStart", &CameraTypeBossSpring::Event_CharacterUnloadStart);
}

void CameraTypeBossSpring::OnActive() {
    m_isSpringDescentStarted = false;
    StopRoutines();
    const CameraTypeMain& main = *BehindCamera::GetMainCamera();
    LookFrom(main.GetObject().Position(), main.CachedLookAt());
    StartRoutine(MoveToAttack());
}

bool CameraTypeBossSpring::IsFollowed() const { return BehindCamera::Instance()->CurrentCameraType() == *this; }

void CameraTypeBossSpring::Event_BossSpringGestureSuccess() {
    if (IsFollowed()) StartRoutine(OrbitZolt(smoothingAfterWin));
}

void CameraTypeBossSpring::Event_BossSpringGestureFailure() {
    if (!IsFollowed() || m_shakingHead) return;
    m_shakingHead = StartRoutine(FailureCameraFeedback());
    StartRoutine(OrbitZolt(m_climbSmoothing));
}

void CameraTypeBossSpring::Event_OnSpringEnd() {
    if (!IsFollowed()) return;
    StopRoutines();
    BehindCamera::Instance()->ResetToGameCamera(handBackTime);
    StartRoutine(IdleLoop());
}

// After the runner's landing, moves this camera along with the runner while the main camera blends to the next view.
Routine CameraTypeBossSpring::IdleLoop() {
    const Vector3 landed = Zolt::Transform()->Position();
    const Vector3 position = GetObject().Position() - landed, lookAt = CachedLookAt() - landed;
    for (; Zolt::Transform(); co_await NextFrame())
        LookFrom(Zolt::Transform()->Position() + position, Zolt::Transform()->Position() + lookAt);
}

Routine CameraTypeBossSpring::MoveToAttack() {
    Vector3 offset = GetObject().Position() - HeadPosition(), velocity;
    for (m_currentOrbitTime = 0; !HaveGesturesBegun(); co_await NextFrame()) {
        const Vector3 head = HeadPosition();
        const Vector3 target =
            CalculateOrbitPosAtTime(m_orbitAttackRadius, m_orbitAttackAngularVelocity, m_currentOrbitTime);
        offset = SmoothDamp(offset, target - head, velocity, m_climbSmoothing, Clock::FrameTime());
        m_currentOrbitTime = std::min(m_currentOrbitTime + Clock::FrameTime(), m_orbitTime);
        LookFrom(head + Vector3(offset.x, std::max(offset.y, 0.0f), offset.z),
                 head + Zolt::Transform()->Forward() * m_orbitFwdOffset);
    }
}

Routine CameraTypeBossSpring::OrbitZolt(float smoothing) {
    // Store the camera's position relative to the runner's head. A position in the world would become wrong when the
    // runner is moved to the next track.
    Vector3 offset = GetObject().Position() - HeadPosition(), velocity;
    // Relative to the runner's head: `offset` is the camera's position, `aim` the point at which the camera looks.
    Vector3 aim = offset + GetObject().Forward() * Length(offset), aimVelocity;
    float time = m_currentOrbitTime;
    for (; !m_isSpringDescentStarted || m_shakingHead; co_await NextFrame()) {
        const float frameTime = Clock::FrameTime();
        const Vector3 head = HeadPosition();
        const Vector3 target = CalculateOrbitPosAtTime(m_orbitRadius, m_orbitAngularVelocity, time);
        offset = SmoothDamp(offset, target - head, velocity, smoothing, frameTime);
        aim = SmoothDamp(aim, {}, aimVelocity, smoothing, frameTime);
        LookFrom(head + offset, head + aim + GetObject().Right() * m_headshakeOffset);
        time = Repeat(time + m_orbitAngularVelocityMultiplier.Evaluate(time / Period()) * frameTime, Period());
    }
    // How many degrees the camera must circle around the runner to get behind the runner.
    const float angle =
        SignedAngle(-Zolt::Transform()->Forward(), ProjectOnPlane(offset, Direction::up), Direction::up);
    co_await OrbitDescent(angle / m_orbitAngularVelocity);
}

Routine CameraTypeBossSpring::OrbitDescent(float startTime) {
    Vector3 velocity;
    float lookAhead = 0, lookAheadVelocity = 0;
    for (float time = startTime;; co_await NextFrame()) {
        const Object& runner = *Zolt::Transform();
        const float frameTime = Clock::FrameTime(), progress = 1 - InverseLerp(0, startTime, time);
        const Vector3 position = CalculateOrbitPosAtTime(m_orbitRadius, m_orbitAngularVelocity, time) +
                                 runner.Up() * m_descentYOffset.Evaluate(progress);
        const Vector3 aim = HeadPosition() + runner.Forward() * lookAhead * progress;
        const Vector3 direction = CachedLookAt() - GetObject().Position();
        LookFrom(position, position + SmoothDamp(direction, aim - position, velocity, m_decendSmoothing, frameTime));

        time = MoveTowards(time, 0, m_descentAngularVelocityMultiplierToEnd.Evaluate(progress) * frameTime);
        if (time == 0)
            lookAhead =
                SmoothDamp(lookAhead, m_descentLookAhead, lookAheadVelocity, m_descentLookAheadSmoothSpeed, frameTime);
    }
}

Routine CameraTypeBossSpring::FailureCameraFeedback() {
    const Finally straighten([this] { m_headshakeOffset = 0; });
    const Curve& shake = m_failureHeadshakeLateralOffsetOverTime;
    for (float time = 0; time < shake.EndTime(); time += Clock::FrameTime()) {
        m_headshakeOffset = shake.Evaluate(time) * m_failureHeadshakeLateralOffsetMagnitude;
        co_await NextFrame();
    }
}

Vector3 CameraTypeBossSpring::HeadPosition() const {
    const Ref<Object> head = Zolt::FindBone(m_zoltHeadBoneName);
    return (head ? head : Zolt::MeshTransform())->Position();
}

// Returns a position on the orbit around the runner. At time 0 it is behind the runner.
Vector3 CameraTypeBossSpring::CalculateOrbitPosAtTime(float radius, float angularVelocity, float time) const {
    const Object& runner = *Zolt::Transform();
    const Vector3 outwards = FromAxisAngle(runner.Up(), angularVelocity * time) * -runner.Forward();
    return Zolt::MeshTransform()->Position() + outwards * radius + runner.Up() * m_orbitUpOffset +
           GetObject().Forward() * Zolt::AnimationControl()->GetCharacterBossCameraOffset();
}
