#include "run/enemies/GapEnemy.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "run/enemies/Enemy.h"
#include "run/player/TargetManager.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

REGISTER_TYPE(GapEnemy);

namespace {
constexpr float lairDepth = 29;   // distance below the track at which the enemy hides
constexpr float passedByAt = -10; // the enemy counts as passed when it is 10 units behind the runner
}

Track::Lane GapEnemy::EnemyGetLane() const {
    return Zolt::Tracker() ? Zolt::Tracker()->GetLane() : Track::Lane::Middle;
}

void GapEnemy::EnemyStartBehaviour() {
    m_isLastInGap = false;
    m_enemy->SetAttackable(false);
    Show(false);
}

Routine GapEnemy::Act() {
    const Ref<Spline> middle = m_enemy->Lanes().at(int(Track::Lane::Middle));
    const LightweightTransform centre = m_enemy->PlaceOn(*middle);
    co_await Until([this] { return ShouldLaunch(); });

    m_enemy->SetCurrentSpline(middle);
    m_flying = true;
    SetCounted(true);
    Show(true);
    for (float time = 0; time <= m_flightDuration;) {
        if (!m_enemy->IsFrozen()) {
            Fly(centre, time);
            time += Clock::FrameTime();
        }
        co_await NextFrame();
    }
    Show(false);
    EndFlight();
}

bool GapEnemy::ShouldLaunch() const {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    if (!runner || m_enemy->TrackDistance() - runner->TrackPosition() >= m_triggerRange || !AppModes::InGame())
        return false;
    return runner->InternalTracker() && !runner->InternalTracker()->IsReversed() && !runner->IsFalling();
}

// Moves the enemy along its leap: out of the gap, in an arc across the track, and back into the gap on the other side.
void GapEnemy::Fly(const LightweightTransform& centre, float time) {
    const float sink = SinkAt(time);
    m_enemy->SetAttackable(sink == 0);

    const float mirror = m_enemy->InitialDirection() == EnemyDirection::ToPlayersRight ? -1 : 1;
    const float degrees = (2 * m_animationCurve.Evaluate(time / m_flightDuration) - 1) * m_halfArcDegrees;
    const Quaternion swing = FromAxisAngle(centre.Forwards(), mirror * Clamp(degrees, -90, 90));
    Vector3 offset = swing * centre.Up() * m_arcRadius;
    if (offset.y > 0) offset.y *= m_arcHeightAdjust;

    const Ref<Object> world = ZoltSplineTracker::WorldTransform();
    Vector3 position = centre.Location();
    position.y = Lerp(position.y, (world ? world->Position().y : 0) - lairDepth, m_jumpCurve.Evaluate(sink));
    const Vector3 behind = swing * (m_facePlayer ? centre.Forwards() : centre.Right() * mirror);
    GetObject().SetPose(position + offset, LookRotation(-behind, Normalised(offset)));
}

// Returns how deep the enemy is in the gap: 0 while it can be attacked, 1 at the start and end of the leap.
float GapEnemy::SinkAt(float time) const {
    const float half = m_flightDuration / 2;
    return InverseLerp(m_attackWindowTime / 2, half, std::abs(time - half));
}

void GapEnemy::Show(bool shown) {
    if (const Ref<Object> model = m_enemy->EnemyModel()) model->SetActive(shown);
    OnVisible()(shown);
}

void GapEnemy::SetCounted(bool counted) {
    const Ref<TargetManager> targets = TargetManager::Instance();
    if (std::exchange(m_counted, counted) == counted || !targets) return;
    if (counted) targets->NotifySnapfinActive();
    else targets->NotifySnapfinInactive();
}

void GapEnemy::EndFlight() {
    m_flying = false;
    SetCounted(false);
}

void GapEnemy::EnemyOnZoltMovement(const MovementInfo& info) {
    BaseEnemyBehaviour::EnemyOnZoltMovement(info);
    if (!m_flying) return;
    if (m_enemy->TrackDistance() - info.newTrackPosition < passedByAt) SetCounted(false);
    if (!m_enemy->CurrentSpline()) EndFlight();
}

void GapEnemy::EnemyOnZoltKill() {
    StopRoutines();
    EndFlight();
    SetAnimationTrigger(m_attackTrigger);
}

void GapEnemy::EnemyOnDeath() {
    if (m_isLastInGap) EventDispatch::GenerateEvent("AllowSnapfinInput", false);
}

void GapEnemy::EnemyOnRetire() {
    BaseEnemyBehaviour::EnemyOnRetire();
    EndFlight();
}
