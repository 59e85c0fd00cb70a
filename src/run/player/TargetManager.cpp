#include "run/player/TargetManager.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "common/time/IndependantTimeDelta.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Physics.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/enemies/Enemy.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/track/entities/TrackObject.h"
#include "run/track/pacing/TimeScaler.h"
#include "run/tutorial/TutorialSystem.h"

REGISTER_TYPE(TargetManager);

namespace {

constexpr int occluderLayer = 15;
// Normally, only the nearest enemy gets a target marker. Right after an attack, enemies at most this far behind the
// nearest enemy get a marker too.
constexpr float sideBySide = 1;

// Returns true while another enemy of the same group stands in front in the same lane: that one must be attacked first.
bool IsCoveredByItsGroup(const Enemy& enemy) {
    const Enemy::Members* group = enemy.Group();
    const Ref<Enemy> first = group && !group->empty() ? group->front() : nullptr;
    return first && first->IsAlive() && first->GetLane() == enemy.GetLane() &&
           first->TrackDistance() != enemy.TrackDistance();
}

}

void TargetManager::OnCreate() {
    s_instance = this;
    // High priority: clear the list of targets before the TrackGenerator places the enemies of the new track.
    const auto early = EventDispatch::Priority::High;
    EventDispatch::RegisterInterest("ResetTrackState", this, &TargetManager::Event_ResetTrackState, early);
    EventDispatch::RegisterInterest("RequestNewTrackMidGame", this, &TargetManager::Event_RequestNewTrackMidGame,
                                    early);
    EventDispatch::RegisterInterest("OnTrackGenerationComplete", this, &TargetManager::Event_OnTrackGenerationComplete);
    EventDispatch::RegisterInterest("OnZoltDeath", this, &TargetManager::Event_OnZoltDeath);
}

void TargetManager::Event_ResetTrackState() {
    m_activeSnapfins = 0;
    Reset();
}

void TargetManager::Reset() {
    m_targets.clear();
    Unmark();
}

void TargetManager::Unmark() {
    for (TargetDescription& description : m_targets) description.active = false;
    m_queuedAttack.reset();
    m_attacking = m_targetingSlowdownTarget = false;
    m_timeScale = 1;
}

void TargetManager::AddTarget(Enemy& enemy) { m_targets.push_back({enemy}); }

void TargetManager::RemoveTarget(const Enemy& enemy) {
    std::erase_if(m_targets, [&](const TargetDescription& description) { return description.target == enemy; });
}

void TargetManager::NotifyBackOnGround() {
    if (!m_floorTargetingEnabled) Deactivate();
}

void TargetManager::Deactivate() {
    m_snapfinInputAllowed = false;
    EventDispatch::GenerateEvent("AllowSnapfinInput", false);
}

PooledList<Ref<Enemy>> TargetManager::GetEnemiesInRange(float near, float far) const {
    TrackGenerator::Instance()->Info().EntitiesInRange(TrackEntity::Enemy, near, far, m_trackInfoScratchList);
    PooledList<Ref<Enemy>> enemies;
    for (const TrackInfo::Entity& entity : m_trackInfoScratchList) {
        const auto* placed = dynamic_cast<const TrackObject*>(entity.get());
        if (placed && placed->IsValid() && placed->EnemyComponent()) enemies.push_back(placed->EnemyComponent());
    }
    return enemies;
}

Ref<Enemy> TargetManager::GetClosestAutoAttackableTarget(Vector2 screenPosition) const {
    Ref<Enemy> closest;
    float least = infinity;
    for (const TargetDescription& description : m_targets) {
        if (!description.IsOpenToAttack()) continue;
        const float distance = SquaredLength(description.screenPosition - screenPosition);
        if (closest && distance >= least) continue;
        closest = description.target;
        least = distance;
    }
    return closest;
}

bool TargetManager::TargetDescription::IsOpenToAttack() const { return active && target && target->IsAutoAttackable(); }

void TargetManager::OnUpdate() {
    for (TargetDescription& description : m_targets) description.wasActive = std::exchange(description.active, false);
    m_targetingSlowdownTarget = false;

    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    if (runner && runner->IsTrackerAvailable() && !runner->IsDead() && !Zolt::IsBoosting() &&
        !TutorialSystem::HidesTargets()) {
        ChooseTargets(*runner);
        for (TargetDescription& description : m_targets)
            if (description.active) ShowMarker(description, runner->TrackPosition());
    }
    UpdateSnapfinInput();
    UpdateTimeScale();
}

void TargetManager::ChooseTargets(const ZoltSplineTracker& runner) {
    const TargetDescription* nearest = nullptr;
    for (TargetDescription& description : m_targets) {
        description.active = description.target && CanBeAttacked(*description.target, runner);
        if (description.active && (!nearest || description.target->TrackDistance() < nearest->target->TrackDistance()))
            nearest = &description;
    }
    for (TargetDescription& description : m_targets)
        if (description.active && &description != nearest)
            description.active =
                m_attacking && description.target->TrackDistance() <= nearest->target->TrackDistance() + sideBySide;
}

bool TargetManager::CanBeAttacked(const Enemy& enemy, const ZoltSplineTracker& runner) const {
    const float ahead = enemy.TrackDistance() - runner.TrackPosition();
    if (ahead <= 0 || ahead > enemy.FarRange()) return false;
    const bool inAir = runner.HasJumpCurve();
    if (ahead < (inAir ? enemy.NearRangeAir() : enemy.NearRange())) return false;
    if (!enemy.IsAttackable() || enemy.GetLane() != runner.GetLane() || IsCoveredByItsGroup(enemy)) return false;

    const bool reachable = inAir ? enemy.IsAttackableFromAir() : enemy.IsAttackableFromGround();
    if (enemy.IsAutoAttackable() && !reachable) return false;
    return IsInSight(runner.GetObject().Position(), enemy.GetTargetPosition());
}

bool TargetManager::IsInSight(Vector3 from, Vector3 to) const {
    const Vector3 aside = Normalised(Cross(Normalised(to - from), Direction::up)) * m_occlusionRadius;
    return std::ranges::none_of(std::array{Vector3(), aside, -aside}, [&](Vector3 offset) {
        return Physics::TestLine(from + offset, to + offset, LayerMask::Of(occluderLayer)).has_value();
    });
}

void TargetManager::ShowMarker(TargetDescription& description, float trackPosition) {
    const Enemy& enemy = *description.target;
    m_targetingSlowdownTarget |= enemy.IsSlowdownTarget();
    description.timer = description.wasActive ? description.timer + IndependantTimeDelta::Delta() : 0;
    if (!description.wasActive) Audio::PlayClip(m_targetAcquiredAudioClip, false);

    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    description.screenPosition = camera->WorldToScreen(enemy.GetObject().Position());
    const float appearance = m_marker.Appearance(description.timer);
    const float approach =
        InverseLerp(0, enemy.TargetScaleRange(), trackPosition - (enemy.TrackDistance() - enemy.FarRange()));
    m_marker.Draw(enemy.GetTargetPosition(), camera->GetObject().Position(), enemy.IsAttackableFromAir(), appearance,
                  enemy.IsAutoAttackable() ? appearance : approach);
}

// Lets the player attack while an enemy is marked as a target. Sends the permission again in every frame, because other
// classes may have withdrawn it.
void TargetManager::UpdateSnapfinInput() {
    if (std::ranges::any_of(m_targets, &TargetDescription::IsOpenToAttack)) {
        m_snapfinInputAllowed = true;
        EventDispatch::GenerateEvent("AllowSnapfinInput", true);
    } else if (m_snapfinInputAllowed && m_activeSnapfins <= 0) {
        Deactivate();
    }
}

void TargetManager::UpdateTimeScale() {
    if (!m_slowdownEnabled) {
        m_timeScale = 1;
    } else if (!TutorialProgress::IsTrackTutorialEnabled()) {
        const bool slow = m_targetingSlowdownTarget && (!m_slowdownInAirOnly || Zolt::Tracker()->HasJumpCurve());
        const float rate = (1 - m_slowdownTargetSlowdownFactor) / (slow ? m_timeToSlowdown : m_timeToSpeedup);
        m_timeScale =
            MoveTowards(m_timeScale, slow ? m_slowdownTargetSlowdownFactor : 1, rate * IndependantTimeDelta::Delta());
    }
    TimeScaler::SetGameplayScale(m_timeScale);
}
