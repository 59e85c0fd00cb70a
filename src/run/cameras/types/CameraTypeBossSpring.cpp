#include "run/cameras/types/CameraTypeBossSpring.h"
#include "common/events/EventDispatch.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/player/Zolt.h"
#include "run/player/looks/ZoltAnimationControl.h"

REGISTER_TYPE(CameraTypeBossSpring);

static bool HaveGesturesBegun() {
    return BossBattleSystem::CurrentPhase() && BossBattleSystem::CurrentPhase()->CurrentGesture();
}

CameraTypeBossSpring::CameraTypeBossSpring() {
    m_orbitRadius = 1.5f;
    m_orbitAngularVelocity = 90;
}

void CameraTypeBossSpring::OnCreate() {
    CameraTypeOrbit::OnCreate();
    EventDispatch::RegisterInterest("BossSpringGestureSuccess", this,
                                    &CameraTypeBossSpring::Event_BossSpringGestureSuccess);
    EventDispatch::RegisterInterest("BossSpringGestureFailure", this,
                                    &CameraTypeBossSpring::Event_BossSpringGestureFailure);
}

void CameraTypeBossSpring::Event_BossSpringGestureFailure() {
    if (IsShakingHead()) return;
    ShakeHead();
    StartRoutine(OrbitZolt(m_currentOrbitTime, /*smooth=*/true));
}

// Moves the camera from behind the runner a little to the side. It stays there while the player attacks the boss.
Routine CameraTypeBossSpring::Fly() {
    Vector3 position = GetObject().Position() + GetObject().Forward() * IdleOffset(), velocity;
    for (m_currentOrbitTime = 0; !HaveGesturesBegun(); co_await NextFrame()) {
        const Vector3 head = HeadPosition();
        const Vector3 target =
            CalculateOrbitPosAtTime(m_orbitAttackRadius, m_orbitAttackAngularVelocity, m_currentOrbitTime);
        position = SmoothDamp(position, target, velocity, m_climbSmoothing, Clock::FrameTime());
        if (m_currentOrbitTime < m_orbitTime) m_currentOrbitTime += Clock::FrameTime();
        LookFrom({position.x, std::max(position.y, head.y), position.z},
                 head + Zolt::MeshTransform()->Forward() * m_orbitFwdOffset);
    }
}

Routine CameraTypeBossSpring::CircleAfterWin() {
    co_await MoveToOrbit();
    co_await OrbitZolt(m_currentOrbitTime, /*smooth=*/false);
}

Routine CameraTypeBossSpring::MoveToOrbit() {
    constexpr float duration = 1, smoothing = 0.15f;
    const Vector3 goal = CalculateOrbitPosAtTime(m_currentOrbitTime);
    Vector3 velocity, aimVelocity;
    for (float timeLeft = duration; timeLeft > 0; co_await NextFrame()) {
        const float frameTime = Clock::FrameTime();
        const Vector3 position = SmoothDamp(GetObject().Position(), goal, velocity, smoothing, frameTime);
        LookFrom(position, SmoothDamp(position + GetObject().Forward(), HeadPosition() + HeadshakeOffset(), aimVelocity,
                                      smoothing, frameTime));
        timeLeft -= frameTime;
    }
}

Routine CameraTypeBossSpring::OrbitZolt(float startTime, bool smooth) {
    Vector3 velocity, aimVelocity;
    float time = startTime;
    for (; !MayDescend(); co_await NextFrame()) {
        Vector3 position = CalculateOrbitPosAtTime(time), aim = HeadPosition() + HeadshakeOffset();
        if (smooth) {
            const float frameTime = Clock::FrameTime();
            position = SmoothDamp(GetObject().Position(), position, velocity, m_climbSmoothing, frameTime);
            aim = SmoothDamp(position + GetObject().Forward(), aim, aimVelocity, m_climbSmoothing, frameTime);
            smooth = time < startTime + 2 * m_climbSmoothing;
        }
        LookFrom(position, aim);
        time += OrbitStep(time);
        if (time > Period()) time -= Period();
    }
    co_await OrbitDescent(time);
}

Vector3 CameraTypeBossSpring::CalculateOrbitPosAtTime(float time) {
    return CalculateOrbitPosAtTime(m_orbitRadius, m_orbitAngularVelocity, time);
}

Vector3 CameraTypeBossSpring::CalculateOrbitPosAtTime(float radius, float angularVelocity, float time) const {
    const Object& body = *Zolt::MeshTransform();
    const Vector3 outwards = FromAxisAngle(body.Up(), angularVelocity * time) * -body.Forward();
    return body.Position() + outwards * radius + body.Up() * m_orbitUpOffset + GetObject().Forward() * IdleOffset();
}

float CameraTypeBossSpring::IdleOffset() const { return Zolt::AnimationControl()->GetCharacterBossCameraOffset(); }
