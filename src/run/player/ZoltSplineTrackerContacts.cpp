// What the runner touches, and what comes of it.
#include "common/events/EventDispatch.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/SphereCollider.h"
#include "progress/stats/PlayerStats.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/wallets/RingStorage.h"
#include "run/enemies/Enemy.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/collisions/EnemyKills.h"
#include "run/player/collisions/Pickups.h"
#include "run/player/looks/ZoltAnimationControl.h"
#include "run/player/states/air/MotionDiveState.h"
#include "run/player/states/ground/MotionGroundStrafeState.h"
#include "run/player/states/springs/SpringLaunch.h"
#include "run/powerups/monitors/HeadstartMonitor.h"
#include "run/powerups/monitors/ShieldMonitor.h"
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

// As a ball he goes through whatever can be attacked from the air.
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

void ZoltSplineTracker::PerformCollisionChecks() {
    if (!CurrentState() || !m_internalTracker) return;
    const auto check = [this](const auto& own) {
        const Vector3 movement = GetObject().Position() - m_prevTransformPosition;
        if (own && own->Enabled() && m_collisionDetection.PerformCollisionDetectionChecks(*own, movement))
            DeliverContacts(*own);
    };
    check(m_standardCollider);
    check(m_rollingCollider);
}

void ZoltSplineTracker::DeliverContacts(Collider& own) {
    const auto deliver = [&](const auto& others, auto handler, std::string_view message) {
        for (const Ref<Collider>& other : others) {
            // An earlier contact of this frame may have cleared it away.
            if (other) (this->*handler)(*other);
            if (other) other->GetObject().Send(message, own);
        }
    };
    deliver(m_collisionDetection.TriggerEnterResult(), &ZoltSplineTracker::OnContactBegins, "OnRunnerEnter");
    deliver(m_collisionDetection.TriggerStayResult(), &ZoltSplineTracker::OnContactStays, "OnRunnerStay");
    deliver(m_collisionDetection.TriggerExitResult(), &ZoltSplineTracker::OnContactEnds, "OnRunnerExit");
}

void ZoltSplineTracker::OnContactBegins(Collider& other) {
    if (!Enabled() || !m_collisionsEnabled || !other.Active()) return;
    Object& touched = other.GetObject();
    if (TryPickUp(touched)) return;
    if (const Ref<Hazard> hazard = touched.Find<Hazard>()) return AskResolver(*hazard);

    if (const Ref<Spring> spring = SpringOf(other)) HitSpring(*spring);
    if (IsGapTrigger(other)) m_insideGapTriggerBox = true;
}

void ZoltSplineTracker::OnContactStays(Collider& other) {
    if (!Enabled() || !m_collisionsEnabled || !other.Active()) return;
    // He may have reached it in mid-attack, and behind it there is only the fall.
    if (const Ref<Spring> spring = SpringOf(other)) return HitSpring(*spring);
    // A lane change may run into a wall that he is already brushing.
    const Ref<Wall> wall = other.GetObject().Find<Wall>();
    if (wall && CurrentState()->Is<MotionGroundStrafeState>()) AskResolver(*wall);
}

void ZoltSplineTracker::OnContactEnds(Collider& other) {
    if (IsGapTrigger(other)) m_insideGapTriggerBox = false;
}

void ZoltSplineTracker::HitSpring(Spring& spring) {
    // Springs stand side by side, and between two lanes he may touch both. The first has him.
    if (IsSpringJumping()) return;
    if (IsDead()) {
        m_missedSpring = spring;
        return;
    }
    const SpringLaunch launch{spring.GetSpringTVType(), spring.GetDestination(), spring.GetCreateFlags()};
    m_motionStateMachine.ForceState(CurrentState()->OnSpring(launch));
    spring.OnCollision();
}

void ZoltSplineTracker::AskResolver(Hazard& hazard) {
    CollisionResolver* resolver = hazard.GetCollisionResolver();
    if (!resolver || m_isInvulnerable) return;
    ResolveCollision(hazard, resolver->Resolve(*CurrentState(), RingStorage::HeldRings() > 0, GetIsGhosted()));
}

void ZoltSplineTracker::ResolveCollision(Hazard& hazard, Resolution resolution) {
    if (!CurrentState()) return;
    const bool boosted = Zolt::IsBoosting() || HeadstartMonitor::IsHeadstartRequested();
    const bool shielded = ShieldMonitor::IsShielded();
    if (!boosted && !shielded && hazard.GetObject().Find<ObstacleMine>()) {
        PlayerStats::IncreaseStat(PlayerStats::StatNames::MinesTriped_Total, 1);
        PlayerStats::IncreaseStat(PlayerStats::StatNames::MinesTriped_Run, 1);
    }

    if (IsHarmful(resolution)) {
        if (boosted) return TriggerRespawn(false, false);
        if (CanBeRunDown(hazard)) return Smash(hazard);
        if (shielded) {
            TriggerRespawn(false, true);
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

void ZoltSplineTracker::DieOf(Hazard& hazard, SplatType splat) {
    if (TutorialProgress::IsTrackTutorialEnabled()) return;
    const Ref<Enemy> enemy = EnemyOf(hazard);
    const std::string_view reason = enemy ? NameOf(enemy->EnemyName()) : hazard.GetType().ShortName();
    hazard.GetObject().Send("OnZoltKill", *this);
    if (enemy && m_destroyEnemiesOnDeath && splat == SplatType::Stationary)
        enemy->GetObject().Send("OnDeath", *this, false);
    m_motionStateMachine.ForceState(CurrentState()->OnSplat(splat, reason));
}

void ZoltSplineTracker::StumbleOver(Hazard& hazard) {
    const Ref<Enemy> enemy = EnemyOf(hazard);
    if (enemy && m_destroyEnemiesOnStumble) enemy->GetObject().Send("OnDeath", *this, false);
    hazard.GetObject().Send("OnStumble", *this);
    m_motionStateMachine.RequestState(CurrentState()->OnStumble());
    if (enemy) EventDispatch::GenerateEvent("OnEnemyKilled", enemy, Enemy::Kill::Other);
    SetGhosted();
    EventDispatch::GenerateEvent("OnRingExplosion");
}

void ZoltSplineTracker::Smash(Hazard& hazard) {
    if (const Ref<Enemy> enemy = EnemyOf(hazard)) return DestroyEnemy(*enemy, KillType(*enemy, *CurrentState()), false);
    hazard.GetObject().Send("OnDeath", *this, false);
    if (Zolt::IsBoosting()) EventDispatch::GenerateEvent("OnObjectKilled");
}

void ZoltSplineTracker::KnockSideways(SideDirection direction) {
    // The knock moves the tracker at once, which must not happen for a state that would be refused.
    if (m_motionStateMachine.PendingState()) return;
    m_motionStateMachine.RequestState(CurrentState()->OnKnockedSideways(direction));
}
