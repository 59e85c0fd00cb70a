#include "run/player/collisions/RunnerContacts.h"
#include "common/events/EventDispatch.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/SphereCollider.h"
#include "progress/stats/PlayerStats.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/wallets/RingStorage.h"
#include "run/enemies/Enemy.h"
#include "run/player/Respawn.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/collisions/EnemyKills.h"
#include "run/player/collisions/Pickups.h"
#include "run/player/looks/ZoltAnimationControl.h"
#include "run/player/states/air/MotionDiveState.h"
#include "run/player/states/ground/MotionGroundStrafeState.h"
#include "run/player/states/springs/SpringLaunch.h"
#include "run/powerups/monitors/HeadstartMonitor.h"
#include "run/powerups/monitors/ShieldMonitor.h"
#include "run/track/entities/TrackInfo.h"
#include "run/track/entities/TrackObject.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/objects/Spring.h"
#include "run/track/obstacles/ObstacleMine.h"
#include "run/track/obstacles/Wall.h"

using Resolution = CollisionResolver::ResolutionType;

namespace {

bool IsHarmful(Resolution resolution) {
    using enum CollisionResolver::ResolutionType;
    return resolution == ZoltDeath || resolution == ZoltDieForwards || resolution == ZoltStumble;
}

Ref<Enemy> EnemyOf(const Hazard& hazard) { return hazard.GetObject().Find<Enemy>(); }

// Returns true if the runner is rolled up as a ball, and the hazard is an enemy that a ball can destroy.
bool CanBeRunDown(const Hazard& hazard) {
    const Ref<Enemy> enemy = EnemyOf(hazard);
    return enemy && enemy->IsAttackableFromAir() && Zolt::AnimationControl()->IsBallShownOrAlternativeAnimationPlayed();
}

Enemy::Kill KillType(const Enemy& enemy, const MotionState& state) {
    if (state.Is<MotionDiveState>()) return Enemy::Kill::Diving;
    return HasFlag(enemy.Kind(), TrackEntity::Kind::GapEnemy) ? Enemy::Kill::Homing : Enemy::Kill::Rolling;
}

Ref<Spring> SpringOf(const Collider& collider) {
    const Ref<Object> parent = collider.GetObject().Parent();
    return parent ? parent->Find<Spring>() : nullptr;
}

bool IsGapTrigger(const Collider& collider) { return collider.GetObject().Layer() == ZoltPhysics::gapTriggerLayer; }

}

void RunnerContacts::FindColliders() {
    m_standardCollider = m_runner.GetObject().Find<CapsuleCollider>();
    m_rollingCollider = m_runner.GetObject().Find<SphereCollider>();
}

void RunnerContacts::Reset() {
    m_isInGapTrigger = false;
    m_ghostedTime = 0;
}

void RunnerContacts::SetGhosted() { m_ghostedTime = Zolt::Handling()->InvulnerableDuration(); }
void RunnerContacts::PassGhostedTime() { m_ghostedTime = std::max(m_ghostedTime - Clock::FrameTime(), 0.0f); }

void RunnerContacts::PerformCollisionChecks() {
    if (!m_runner.CurrentState() || !m_runner.InternalTracker()) return;
    const auto check = [this](const auto& own) {
        if (own && own->Enabled() && m_detector.PerformCollisionDetectionChecks(*own, m_runner.LastMovement()))
            Deliver(*own);
    };
    check(m_standardCollider);
    check(m_rollingCollider);
}

void RunnerContacts::Deliver(Collider& own) {
    const auto deliver = [&](const auto& others, auto handler, std::string_view message) {
        for (const Ref<Collider>& other : others) {
            // An earlier contact in this frame may have destroyed the collider.
            if (other) (this->*handler)(*other);
            if (other) other->GetObject().Send(message, own);
        }
    };
    deliver(m_detector.TriggerEnterResult(), &RunnerContacts::OnBegins, "OnRunnerEnter");
    deliver(m_detector.TriggerStayResult(), &RunnerContacts::OnStays, "OnRunnerStay");
    deliver(m_detector.TriggerExitResult(), &RunnerContacts::OnEnds, "OnRunnerExit");
}

void RunnerContacts::OnBegins(Collider& other) {
    if (!m_runner.Enabled() || !m_enabled || !other.Active()) return;
    Object& touched = other.GetObject();
    if (TryPickUp(touched)) return;
    if (const Ref<Hazard> hazard = touched.Find<Hazard>()) return AskResolver(*hazard);

    if (const Ref<Spring> spring = SpringOf(other)) HitSpring(*spring);
    if (IsGapTrigger(other)) m_isInGapTrigger = true;
}

void RunnerContacts::OnStays(Collider& other) {
    if (!m_runner.Enabled() || !m_enabled || !other.Active()) return;
    // The runner may have touched the spring during an attack, when new contacts are ignored. Start the spring jump
    // now.
    if (const Ref<Spring> spring = SpringOf(other)) return HitSpring(*spring);
    const Ref<Wall> wall = other.GetObject().Find<Wall>();
    // A lane change into a wall counts as a hit, even if the runner was already touching the wall.
    if (wall && m_runner.CurrentState()->Is<MotionGroundStrafeState>()) AskResolver(*wall);
}

void RunnerContacts::OnEnds(Collider& other) {
    if (IsGapTrigger(other)) m_isInGapTrigger = false;
}

void RunnerContacts::HitSpring(Spring& spring) {
    // Ignore a second spring: springs stand side by side, so the runner may touch two at once.
    if (m_runner.IsSpringJumping() || m_runner.IsDead()) return;
    const SpringLaunch launch{spring.GetSpringTVType(), spring.GetDestination(), spring.GetCreateFlags()};
    m_runner.InternalMotionState().ForceState(m_runner.CurrentState()->OnSpring(launch));
    spring.OnCollision();
}

void RunnerContacts::HitMissedSpring(Track::Lane lane) {
    TrackInfo::Entities passed;
    m_runner.GetTrack()->Info().EntitiesInRange(0, m_runner.TrackPosition(), TrackEntity::Kind::Spring, lane, passed);
    if (!passed.empty()) HitSpring(static_cast<TrackObject&>(*passed.front()).GetObject()->Get<Spring>());
}

void RunnerContacts::AskResolver(Hazard& hazard) {
    CollisionResolver* resolver = hazard.GetCollisionResolver();
    if (!resolver || m_runner.Invulnerable()) return;
    ResolveCollision(hazard, resolver->Resolve(*m_runner.CurrentState(), RingStorage::HeldRings() > 0, GetIsGhosted()));
}

void RunnerContacts::ResolveCollision(Hazard& hazard, Resolution resolution) {
    if (!m_runner.CurrentState()) return;
    const bool boosted = Zolt::IsBoosting() || HeadstartMonitor::IsHeadstartRequested();
    const bool shielded = ShieldMonitor::IsShielded();
    if (!boosted && !shielded && hazard.GetObject().Find<ObstacleMine>()) {
        PlayerStats::IncreaseStat(PlayerStats::StatNames::MinesTriped_Total, 1);
        PlayerStats::IncreaseStat(PlayerStats::StatNames::MinesTriped_Run, 1);
    }

    if (IsHarmful(resolution)) {
        if (boosted) return RespawnInPlace(m_runner, false, false);
        if (CanBeRunDown(hazard)) return Smash(hazard);
        if (shielded) {
            RespawnInPlace(m_runner, false, true);
            return ShieldMonitor::Instance()->EndShielding();
        }
    }
    switch (resolution) {
    case Resolution::Nothing: return;
    case Resolution::ZoltDeath: return DieOf(hazard, SplatType::Stationary);
    case Resolution::ZoltDieForwards: return DieOf(hazard, SplatType::Forwards);
    case Resolution::ZoltStumble: return StumbleOver(hazard);
    case Resolution::EnemyDeath: return Smash(hazard);
    case Resolution::ZoltKnockedLeft: return KnockSideways(SideDirection::Left);
    case Resolution::ZoltKnockedRight: return KnockSideways(SideDirection::Right);
    }
}

void RunnerContacts::DieOf(Hazard& hazard, SplatType splat) {
    if (TutorialProgress::IsTrackTutorialEnabled()) return;
    const Ref<Enemy> enemy = EnemyOf(hazard);
    const std::string_view reason = enemy ? NameOf(enemy->EnemyName()) : hazard.GetType().ShortName();
    hazard.GetObject().Send("OnZoltKill", m_runner);
    if (enemy && m_runner.ShouldDestroyEnemiesOnDeath() && splat == SplatType::Stationary)
        enemy->GetObject().Send("OnDeath", m_runner, false);
    m_runner.InternalMotionState().ForceState(m_runner.CurrentState()->OnSplat(splat, reason));
}

void RunnerContacts::StumbleOver(Hazard& hazard) {
    const Ref<Enemy> enemy = EnemyOf(hazard);
    if (enemy && m_runner.ShouldDestroyEnemiesOnStumble()) enemy->GetObject().Send("OnDeath", m_runner, false);
    hazard.GetObject().Send("OnStumble", m_runner);
    m_runner.InternalMotionState().RequestState(m_runner.CurrentState()->OnStumble());
    if (enemy) EventDispatch::GenerateEvent("OnEnemyKilled", enemy, Enemy::Kill::Other);
    SetGhosted();
    EventDispatch::GenerateEvent("OnRingExplosion");
}

void RunnerContacts::Smash(Hazard& hazard) {
    if (const Ref<Enemy> enemy = EnemyOf(hazard))
        return DestroyEnemy(*enemy, KillType(*enemy, *m_runner.CurrentState()), false);
    hazard.GetObject().Send("OnDeath", m_runner, false);
    if (Zolt::IsBoosting()) EventDispatch::GenerateEvent("OnObjectKilled");
}

void RunnerContacts::KnockSideways(SideDirection direction) {
    // Only one motion state can be pending. If there already is one, don't push the runner sideways: the state that
    // shows this movement would be ignored.
    if (m_runner.InternalMotionState().PendingState()) return;
    m_runner.InternalMotionState().RequestState(m_runner.CurrentState()->OnKnockedSideways(direction));
}
