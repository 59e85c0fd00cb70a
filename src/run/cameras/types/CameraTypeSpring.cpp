#include "run/cameras/types/CameraTypeSpring.h"
#include "common/events/EventDispatch.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/cameras/BehindCamera.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/HeadstartFX.h"
#include "run/player/looks/VriskFX.h"
#include "run/player/looks/ZoltAnimationControl.h"
#include "run/player/states/springs/MotionSpringGesturesState.h"

REGISTER_TYPE(CameraTypeSpring);

static const ZoltAnimationControl& Looks() { return *Zolt::AnimationControl(); }

void CameraTypeSpring::OnCreate() {
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnSpringDescent", &CameraTypeSpring::Event_OnSpringDescent);
    listen("OnSpringEnd", &CameraTypeSpring::Event_OnSpringEnd);
    listen("SpringGestureFailure", &CameraTypeSpring::Event_SpringGestureFailure);
    listen("CharacterUnloadStart", &CameraTypeSpring::Event_CharacterUnloadStart);
    listen("CharacterLoaded", &CameraTypeSpring::Event_CharacterLoaded);
    listen("MotionSpringGestureWindowStarted", &CameraTypeSpring::Event_MotionSpringGestureWindowStarted);
    listen("MotionSpringGestureWindowEnded", &CameraTypeSpring::Event_MotionSpringGestureWindowEnded);
    listen("MotionSpringStateEntered", &CameraTypeSpring::Event_MotionSpringStateEntered);
}

void CameraTypeSpring::OnActive() {
    m_isSpringDescentStarted = m_dancing = false;
    StopRoutines();
    StartRoutine(Fly());
    // Call this handler again: it starts PendingGestureWindowActivation(), which StopRoutines() may have stopped.
    Event_MotionSpringStateEntered();
}

void CameraTypeSpring::OnInactive() {
    StopRoutines();
    RotateAllCharacterMeshes(noRotation);
    m_dancing = false;
}

void CameraTypeSpring::Event_OnSpringEnd() {
    // Return if another camera is active, for example at a boss spring.
    if (BehindCamera::Instance()->CurrentCameraType() != *this) return;
    StopRoutines();
    BehindCamera::Instance()->ResetToGameCamera(0.5f);
    StartRoutine(IdleLoop());
}

void CameraTypeSpring::Event_CharacterLoaded() {
    StopRoutines();
    if (!Zolt::Transform()) return;
    const auto objectOf = [](Ref<Component> effect) { return effect ? Ref(effect->GetObject()) : nullptr; };
    m_vriskShieldTransform = objectOf(Zolt::Transform()->FindBelow<VriskFX>(Include::Inactive));
    m_headStartTransform = objectOf(Zolt::Transform()->FindBelow<HeadstartFX>(Include::Inactive));
}

void CameraTypeSpring::Event_MotionSpringStateEntered() {
    if (!TutorialProgress::IsTutorialEnabled()) StartRoutine(PendingGestureWindowActivation());
}

void CameraTypeSpring::Event_MotionSpringGestureWindowStarted(CartesianDir direction) {
    if (IsFacingDancer()) m_hint = {true, direction, 0, m_hint.share};
}

void CameraTypeSpring::Event_MotionSpringGestureWindowEnded() {
    m_hint.growing = false;
    m_hint.time = 0;
}

void CameraTypeSpring::Event_SpringGestureFailure() {
    if (!m_shakingHead) m_shakingHead = StartRoutine(FailureCameraFeedback());
}

// Called after the runner's landing. This camera is then idle: it only moves along with the runner, until the main
// camera has blended to the next view.
Routine CameraTypeSpring::IdleLoop() {
    const Vector3 landed = Zolt::Transform()->Position();
    const Vector3 position = GetObject().Position() - landed, lookAt = CachedLookAt() - landed;
    for (; Zolt::Transform(); co_await NextFrame())
        LookFrom(Zolt::Transform()->Position() + position, Zolt::Transform()->Position() + lookAt);
}

Routine CameraTypeSpring::PendingGestureWindowActivation() {
    co_await NextFrame();
    co_await Until([this] { return m_dancing; });
    if (const auto dance = Zolt::Tracker()->CurrentState().As<MotionSpringGesturesState>()) dance->StartGestureWindow();
}

Routine CameraTypeSpring::FailureCameraFeedback() {
    const Finally straighten([this] { m_headshakeOffset = 0; });
    const Curve& shake = m_failureHeadshakeLateralOffsetOverTime;
    for (float time = 0; time < shake.EndTime(); time += Clock::FrameTime()) {
        m_headshakeOffset = shake.Evaluate(time) * m_failureHeadshakeLateralOffsetMagnitude;
        co_await NextFrame();
    }
}

Routine CameraTypeSpring::Fly() {
    const Object& body = *Zolt::MeshTransform();
    m_originalZoltForward = body.Forward();
    m_verticalHeadToBaseDistance = HeadPosition().y - body.Position().y;
    m_hint = {};

    float time = co_await MoveToOrbitStart();
    if (!MayDescend()) time = co_await OrbitZolt(time);
    co_await OrbitDescent(time);
}

// Moves the camera from behind the runner to its orbit around the runner.
RoutineOf<float> CameraTypeSpring::MoveToOrbitStart() {
    constexpr float nearEnough = 0.06f, patience = 0.5f;
    const float duration = 8 / (3 * Period());
    const Vector3 start = BehindCamera::GetMainCamera()->GetObject().Position();
    Vector3 offset = start - HeadPosition(), velocity;
    for (float time = 0;; co_await NextFrame()) {
        const Vector3 lift = Zolt::MeshTransform()->Up() * m_climbYOffset.Evaluate(duration * time);
        const Vector3 target = CalculateOrbitPosAtTime(time) + lift - HeadPosition();
        // Smooth only the offset from the runner's head, so that the camera doesn't lag behind the fast runner.
        offset = SmoothDamp(offset, target, velocity, m_climbSmoothing, Clock::FrameTime());
        time += Clock::FrameTime();
        const bool arrived =
            time >= duration && (SquaredLength(target - offset) < nearEnough || time >= duration + patience);
        if (arrived || MayDescend()) co_return time;

        Vector3 position = HeadPosition() + offset;
        position.y = std::max(position.y, start.y);
        UpdateCamera(position, {});
    }
}

RoutineOf<float> CameraTypeSpring::OrbitZolt(float time) {
    const float inFront = Period() / 2;
    const float danceTime = time > inFront && Looks().ShouldStopWhileDancing() ? inFront + Period() : inFront;
    for (;; co_await NextFrame()) {
        const Vector3 position = CalculateOrbitPosAtTime(time);
        time += m_orbitAngularVelocityMultiplier.Evaluate(Clamp01(time / Period())) * Clock::FrameTime();
        if (time > Period() && m_dancing) time -= Period();
        m_dancing |= time >= danceTime;
        if (MayDescend()) co_return time;
        UpdateCamera(position, UpdateGestureHint() + GetObject().Right() * m_headshakeOffset);
    }
}

Routine CameraTypeSpring::OrbitDescent(float startTime) {
    // How fast the character turns back to face forwards during the descent; higher is faster.
    constexpr float turnBackRate = 8;
    // Use the runner's present direction, because the runner may have turned during the jump.
    const Vector3 heading = Zolt::Transform()->Forward();
    const float turned = SignedAngle(heading, std::exchange(m_originalZoltForward, heading), Direction::up);
    // Take the shorter way around the runner: an angle of 270 degrees becomes -90.
    startTime = DeltaAngle(0, startTime * m_orbitAngularVelocity + turned) / m_orbitAngularVelocity;

    Vector3 velocity;
    float lookAhead = 0, lookAheadVelocity = 0;
    for (float time = startTime;; co_await NextFrame()) {
        const Object& body = *Zolt::MeshTransform();
        const float frameTime = Clock::FrameTime(), progress = 1 - InverseLerp(0, startTime, time);
        const Vector3 position = CalculateOrbitPosAtTime(time) + body.Up() * m_descentYOffset.Evaluate(progress);
        const Vector3 aim = HeadPosition() +
                            GetObject().Up() * Looks().GetCharacterSpecificVerticalOffsetWhileSpringing() +
                            body.Forward() * lookAhead * progress;
        const Vector3 direction = CachedLookAt() - GetObject().Position();
        LookFrom(position, position + SmoothDamp(direction, aim - position, velocity, m_decendSmoothing, frameTime));

        if (IsFacingDancer())
            RotateAllCharacterMeshes(Slerp(body.LocalRotation(), noRotation, turnBackRate * frameTime));
        time = MoveTowards(time, 0, m_descentAngularVelocityMultiplierToEnd.Evaluate(progress) * frameTime);
        if (time != 0) continue;
        lookAhead =
            SmoothDamp(lookAhead, m_descentLookAhead, lookAheadVelocity, m_descentLookAheadSmoothSpeed, frameTime);
        RotateAllCharacterMeshes(noRotation);
        m_dancing = false;
    }
}

bool CameraTypeSpring::IsFacingDancer() const { return m_dancing && Looks().ShouldStopWhileDancing(); }

Vector3 CameraTypeSpring::HeadPosition() const {
    const Ref<Object> head = Zolt::FindBone(m_zoltHeadBoneName);
    return (head ? head : Zolt::MeshTransform())->Position();
}

// Returns a position on the orbit: behind the runner at time 0, and in front after half a period.
Vector3 CameraTypeSpring::CalculateOrbitPosAtTime(float time) {
    const Object& body = *Zolt::MeshTransform();
    const Vector3 up = Zolt::Transform()->Up(); // not the body's, because RotateAllCharacterMeshes() turns the body
    const float radius = m_orbitRadius + Looks().GetCharacterOrbitRadiusOffsetWhileSpringing();
    const float height =
        m_orbitUpOffset + m_posVerticalOffset + Looks().GetCharacterSpecificVerticalOffsetWhileSpringing();
    const Vector3 outwards = FromAxisAngle(up, m_orbitAngularVelocity * time) * -m_originalZoltForward;
    if (!IsFacingDancer() || MayDescend())
        return HeadPosition() + outwards * radius + up * (height - m_verticalHeadToBaseDistance);

    RotateAllCharacterMeshes(LookRotation(Zolt::Transform()->DirectionToLocal(outwards)));
    return body.Position() + outwards * radius + up * height;
}

Vector3 CameraTypeSpring::UpdateGestureHint() {
    m_hint.time += Clock::FrameTime();
    if (m_hint.growing) m_hint.share = InverseLerp(0, m_hintingGestureAnimDuration, m_hint.time);
    else if (m_hint.share > 0) m_hint.share = 1 - InverseLerp(0, m_hintingGestureRestoreDuration, m_hint.time);
    if (m_hint.growing && m_hint.share == 1) Event_MotionSpringGestureWindowEnded();

    constexpr Vector3 directions[] = {Direction::up, Direction::right, Direction::down, Direction::left, {0, 0, 0}};
    return GetObject().DirectionToWorld(directions[int(m_hint.direction)]) * m_hint.share *
           m_GestureHintOffsetMagnitude;
}

void CameraTypeSpring::UpdateCamera(Vector3 position, Vector3 aimOffset) {
    const Vector3 up = GetObject().Up();
    const float aimHeight = Looks().GetCharacterSpecificVerticalOffsetWhileSpringing() + m_lookAtVerticalOffset;
    LookFrom(position + up * m_posVerticalOffset, HeadPosition() + aimOffset + up * aimHeight);
}

void CameraTypeSpring::RotateAllCharacterMeshes(Quaternion rotation) {
    for (const Ref<Object>& turned : {m_vriskShieldTransform, m_headStartTransform, Zolt::MeshTransform()})
        if (turned) turned->SetLocalRotation(rotation);
}
