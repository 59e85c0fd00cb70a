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
    CameraTypeOrbit::OnCreate();
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("SpringGestureFailure", &CameraTypeSpring::Event_SpringGestureFailure);
    listen("MotionSpringGestureWindowStarted", &CameraTypeSpring::Event_MotionSpringGestureWindowStarted);
    listen("MotionSpringGestureWindowEnded", &CameraTypeSpring::Event_MotionSpringGestureWindowEnded);
    listen("MotionSpringStateEntered", &CameraTypeSpring::Event_MotionSpringStateEntered);
}

void CameraTypeSpring::OnInactive() {
    CameraTypeOrbit::OnInactive();
    OnDescended();
}

void CameraTypeSpring::Event_CharacterLoaded() {
    CameraTypeOrbit::Event_CharacterLoaded();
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
    if (!IsShakingHead()) ShakeHead();
}

Routine CameraTypeSpring::PendingGestureWindowActivation() {
    co_await NextFrame();
    co_await Until([this] { return m_dancing; });
    if (const auto dance = Zolt::Tracker()->CurrentState().As<MotionSpringGesturesState>()) dance->StartGestureWindow();
}

Routine CameraTypeSpring::Fly() {
    const Object& body = *Zolt::MeshTransform();
    m_originalZoltForward = body.Forward();
    m_verticalHeadToBaseDistance = HeadPosition().y - body.Position().y;
    m_dancing = false;
    m_hint = {};
    m_turnBackVelocity = {};

    float time = co_await MoveToOrbitStart();
    if (!MayDescend()) time = co_await OrbitZolt(time);
    co_await OrbitDescent(time);
}

// Moves the camera from behind the runner to its orbit around the runner.
RoutineOf<float> CameraTypeSpring::MoveToOrbitStart() {
    constexpr float nearEnough = 0.06f, tooFar = 25;
    const float duration = 8 / (3 * Period());
    const Vector3 start = GetObject().Position();
    Vector3 position = start, velocity;
    for (float time = 0;; co_await NextFrame()) {
        const Vector3 lift = Zolt::MeshTransform()->Up() * m_climbYOffset.Evaluate(duration * time);
        const Vector3 target = CalculateOrbitPosAtTime(time) + lift;
        const bool isFar = std::max(std::abs(target.x - position.x), std::abs(target.z - position.z)) > tooFar;
        position = isFar ? target : SmoothDamp(position, target, velocity, m_climbSmoothing, Clock::FrameTime());
        time += Clock::FrameTime();
        const bool arrived = time >= duration && SquaredLength(target - position) < nearEnough;
        if (arrived || MayDescend()) co_return time;
        UpdateCamera({position.x, std::max(position.y, start.y), position.z}, {});
    }
}

RoutineOf<float> CameraTypeSpring::OrbitZolt(float time) {
    const float inFront = Period() / 2;
    const float danceTime = time > inFront && Looks().ShouldStopWhileDancing() ? inFront + Period() : inFront;
    for (;; co_await NextFrame()) {
        const Vector3 position = CalculateOrbitPosAtTime(time);
        time += OrbitStep(time);
        if (time > Period() && m_dancing) time -= Period();
        m_dancing |= time >= danceTime;
        if (MayDescend()) co_return IsFacingDancer() ? inFront : time;
        UpdateCamera(position, UpdateGestureHint() + HeadshakeOffset());
    }
}

void CameraTypeSpring::OnDescending() {
    if (!IsFacingDancer()) return;
    // The character turns back to face forwards. The turn is over when the remaining angle is below this.
    constexpr float straight = 0.00001f;
    float left = 0;
    for (const Ref<Object>& turned : CharacterMeshes()) {
        if (!turned) continue;
        const Vector3 angles =
            SmoothDamp(ToEuler(turned->LocalRotation()), {}, m_turnBackVelocity, m_decendSmoothing, Clock::FrameTime());
        turned->SetLocalRotation(FromEuler(angles));
        left = Length(angles);
    }
    if (left < straight) OnDescended();
}

void CameraTypeSpring::OnDescended() {
    RotateAllCharacterMeshes({});
    m_dancing = false;
}

bool CameraTypeSpring::IsFacingDancer() const { return m_dancing && Looks().ShouldStopWhileDancing(); }

Vector3 CameraTypeSpring::CalculateOrbitPosAtTime(float time) {
    const Object& body = *Zolt::MeshTransform();
    const float radius = m_orbitRadius + Looks().GetCharacterOrbitRadiusOffsetWhileSpringing();
    const float height = m_orbitUpOffset + m_posVerticalOffset + AimHeight();
    const float angle = m_orbitAngularVelocity * time;
    if (IsFacingDancer() && !MayDescend()) {
        const Vector3 present = ToEuler(body.LocalRotation());
        RotateAllCharacterMeshes({present.x, angle + 180, present.z});
        return body.Position() + body.Forward() * radius + body.Up() * height;
    }
    const Vector3 outwards = FromAxisAngle(body.Up(), angle) * -m_originalZoltForward;
    return HeadPosition() + outwards * radius + body.Up() * (height - m_verticalHeadToBaseDistance);
}

float CameraTypeSpring::AimHeight() const { return Looks().GetCharacterSpecificVerticalOffsetWhileSpringing(); }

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
    LookFrom(position + up * m_posVerticalOffset,
             HeadPosition() + aimOffset + up * (AimHeight() + m_lookAtVerticalOffset));
}

std::array<Ref<Object>, 3> CameraTypeSpring::CharacterMeshes() const {
    return {m_vriskShieldTransform, m_headStartTransform, Zolt::MeshTransform()};
}

void CameraTypeSpring::RotateAllCharacterMeshes(Vector3 angles) {
    for (const Ref<Object>& turned : CharacterMeshes())
        if (turned) turned->SetLocalRotation(FromEuler(angles));
}
