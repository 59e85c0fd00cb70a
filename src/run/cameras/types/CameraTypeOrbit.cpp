#include "run/cameras/types/CameraTypeOrbit.h"
#include "common/events/EventDispatch.h"
#include "engine/graphics/Camera.h"
#include "run/cameras/BehindCamera.h"
#include "run/player/Zolt.h"

REGISTER_TYPE(CameraTypeOrbit);

void CameraTypeOrbit::OnCreate() {
    EventDispatch::RegisterInterest("OnSpringDescent", this, &CameraTypeOrbit::Event_OnSpringDescent);
    EventDispatch::RegisterInterest("OnSpringEnd", this, &CameraTypeOrbit::Event_OnSpringEnd);
    EventDispatch::RegisterInterest("CharacterUnloadStart", this, &CameraTypeOrbit::Event_CharacterUnloadStart);
    EventDispatch::RegisterInterest("CharacterLoaded", this, &CameraTypeOrbit::Event_CharacterLoaded);
    StartRoutine(IdleLoop());
}

void CameraTypeOrbit::OnActive() {
    m_isSpringDescentStarted = false;
    StopRoutines();
    StayAtRealCamera(); // because the IdleLoop may have stopped long ago, at another place
    StartRoutine(Fly());
}

void CameraTypeOrbit::Event_OnSpringEnd() {
    constexpr float handBackTime = 0.5f;
    StopRoutines();
    BehindCamera::Instance()->ResetToGameCamera(handBackTime);
    StartRoutine(IdleLoop());
}

void CameraTypeOrbit::Event_CharacterLoaded() {
    StopRoutines();
    StartRoutine(IdleLoop());
}

Routine CameraTypeOrbit::IdleLoop() {
    for (;; co_await NextFrame()) StayAtRealCamera();
}

void CameraTypeOrbit::StayAtRealCamera() {
    if (Zolt::Bones().empty()) return;
    SetCachedLookAt(HeadPosition());
    const Ref<CameraTypeMain> main = BehindCamera::GetMainCamera();
    if (!main) return;
    const Object& camera = main->GetCamera()->GetObject();
    GetObject().SetPose(camera.Position() + GetObject().Forward() * IdleOffset(), camera.Rotation());
}

float CameraTypeOrbit::OrbitStep(float time) const {
    return m_orbitAngularVelocityMultiplier.Evaluate(Clamp01(time / Period())) * Clock::FrameTime();
}

// Moves the camera further around the runner until it is behind the runner. Then the camera looks further and further
// ahead.
Routine CameraTypeOrbit::OrbitDescent(float startTime) {
    const float end = Period();
    if (end - startTime < m_descentStartDeadZoneDuration) startTime -= end;
    Vector3 velocity;
    float lookAhead = 0, lookAheadVelocity = 0;
    for (float time = startTime;; co_await NextFrame()) {
        const Object& body = *Zolt::MeshTransform();
        const float frameTime = Clock::FrameTime(), progress = InverseLerp(startTime, end, time);
        const Vector3 position = CalculateOrbitPosAtTime(time) + body.Up() * m_descentYOffset.Evaluate(progress);
        const Vector3 aim = HeadPosition() + GetObject().Up() * AimHeight() + body.Forward() * lookAhead * progress;
        const Vector3 direction = CachedLookAt() - GetObject().Position();
        LookFrom(position, position + SmoothDamp(direction, aim - position, velocity, m_decendSmoothing, frameTime));
        OnDescending();

        time += m_descentAngularVelocityMultiplierToEnd.Evaluate(progress) * OrbitStep(time);
        if (time <= end) continue;
        time = end;
        lookAhead =
            SmoothDamp(lookAhead, m_descentLookAhead, lookAheadVelocity, m_descentLookAheadSmoothSpeed, frameTime);
        OnDescended();
    }
}

void CameraTypeOrbit::ShakeHead() { m_shakingHead = StartRoutine(FailureCameraFeedback()); }

Routine CameraTypeOrbit::FailureCameraFeedback() {
    const Finally straighten([this] { m_headshakeOffset = 0; });
    const Curve& shake = m_failureHeadshakeLateralOffsetOverTime;
    for (float time = 0; time < shake.EndTime(); time += Clock::FrameTime()) {
        m_headshakeOffset = shake.Evaluate(time) * m_failureHeadshakeLateralOffsetMagnitude;
        co_await NextFrame();
    }
}

Vector3 CameraTypeOrbit::HeadPosition() const {
    const Ref<Object> head = Zolt::FindBone(m_zoltHeadBoneName);
    return (head ? head : Zolt::MeshTransform())->Position();
}
