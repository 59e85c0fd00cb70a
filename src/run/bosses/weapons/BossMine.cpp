#include "run/bosses/weapons/BossMine.h"
#include "run/bosses/BossPace.h"
#include "run/bosses/behaviours/BossMineDeployment.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

REGISTER_TYPE(BossMine);

namespace {

constexpr std::string_view armedTrigger = "open";

}

void BossMine::OnCreate() {
    BossWeapon::OnCreate();
    Zolt::OnMovementCallback().Add(Bind<&BossMine::OnZoltMovement>(this));
}

void BossMine::OnDisable() {
    BossWeapon::OnDisable();
    if (m_armedParticleEffect) m_armedParticleEffect->StopAndClear();
    if (m_armedAnimator) m_armedAnimator->ResetTrigger(armedTrigger);
}

void BossMine::OnZoltMovement(const MovementInfo& movement) {
    if (!m_tracker || m_armed || movement.delta < 0) return;
    m_tracker->UpdatePositionByDelta(movement.delta);
    m_distanceTravelled += movement.delta;
}

void BossMine::SetVisible(bool visible) {
    if (m_objectToRotate) m_objectToRotate->SetActive(visible);
    if (m_landingMark) m_landingMark->SetActive(visible);
}

void BossMine::Setup(const BossMineDeployment& launcher, Vector3 spawnPoint, Ref<Spline> lane, float preArmingPause,
                     float preDroppingPause) {
    SetVisible(false);
    m_launcher = launcher;
    m_distanceTravelled = 0;
    m_armed = false;

    m_tracker = Zolt::Tracker()->CloneTracker();
    m_tracker->Start(spawnPoint, lane, 0);
    m_tracker->Shift(m_armingZDistanceFromSpawnPoint);
    const Vector3 spawnOffset = spawnPoint - m_tracker->CurrentSplineTransform().Location();
    StartRoutine(PerformBehaviour(spawnOffset, preArmingPause, preDroppingPause));
}

Routine BossMine::PerformBehaviour(Vector3 spawnOffset, float preArmingPause, float preDroppingPause) {
    const float unfoldStart = BossPace::DistanceOf(preArmingPause);
    const float hoverStart = unfoldStart + BossPace::DistanceOf(m_spawnRotationDuration);
    const float dropStart = hoverStart + BossPace::DistanceOf(preDroppingPause);
    m_armingDistance = dropStart + BossPace::DistanceOf(m_dropDuration);

    co_await Until([&] { return m_distanceTravelled >= unfoldStart; });
    SetVisible(true);
    for (; m_distanceTravelled < hoverStart; co_await NextFrame())
        Unfold(spawnOffset, InverseLerp(unfoldStart, hoverStart, m_distanceTravelled));
    Unfold(spawnOffset, 1);

    for (; m_distanceTravelled < m_armingDistance; co_await NextFrame()) {
        const float dropped = InverseLerp(dropStart, m_armingDistance, m_distanceTravelled);
        PlaceAt(Direction::up * Lerp(m_armingYDistanceFromSpline, m_finalYDistanceFromSpline, dropped));
    }
    Arm();
}

void BossMine::Unfold(Vector3 spawnOffset, float share) {
    GetObject().SetLocalScale(Vector3(std::max(share, 0.01f)));
    const Vector3 hover = Direction::up * m_armingYDistanceFromSpline;
    PlaceAt(Lerp(spawnOffset, hover, m_launcher->SpawnMovementEasing().Evaluate(share)) +
            Direction::up * m_launcher->SpawnDropOffsetY().Evaluate(share));
    if (m_objectToRotate)
        m_objectToRotate->SetLocalRotation(FromAxisAngle(Direction::forward, share * m_spawnRotationInDegrees));
}

void BossMine::PlaceAt(Vector3 offset) {
    const LightweightTransform& lane = m_tracker->CurrentSplineTransform();
    GetObject().SetPose(lane.Location() + offset, lane.Orientation());
    if (m_landingMark) m_landingMark->SetPosition(lane.Location());
}

void BossMine::Arm() {
    m_armed = true;
    PlaceAt(Direction::up * m_finalYDistanceFromSpline);
    if (m_armedParticleEffect) m_armedParticleEffect->Play();
    if (m_armedAnimator) m_armedAnimator->SetTrigger(armedTrigger);
}
