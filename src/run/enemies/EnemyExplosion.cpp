#include "run/enemies/EnemyExplosion.h"
#include "engine/maths/CosmeticChance.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "run/effects/ParticlePlayer.h"
#include "run/lanes/WorldCollector.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/powerups/monitors/RushMonitor.h"

REGISTER_TYPE(EnemyExplosion);

namespace {
constexpr Vector3 burstOffset{0, 1, 0}, fragmentOffset{0, 0.5f, 0};

float PlayingTime(const ParticleEffect& effect) { return effect.Duration() + effect.Lifetime(); }
}

void EnemyExplosion::OnDeath(ZoltSplineTracker& runner, bool fromRespawn) {
    const Bounds bounds = ColliderBounds();
    SetPresent(false);
    if (fromRespawn) return;

    const LightweightTransform lane = runner.IdealPosition();
    if (RushMonitor::IsRushing()) {
        if (const Ref<Object> effect = FireEffect(m_vriskingDeathParticleFX, bounds.centre, lane.Orientation()))
            effect->SetLocalScale(bounds.Size());
        return;
    }
    if (const Ref<Object> effect =
            FireEffect(m_deathParticleFX, GetObject().Position() + burstOffset, lane.Orientation()))
        StartRoutine(Drift(effect, lane.Forwards() * runner.Speed() * m_particleForwardImpulse,
                           PlayingTime(*m_deathParticleFX)));
    SpawnFragments(lane, runner.Speed());
}

void EnemyExplosion::SetPresent(bool present) {
    for (const Ref<Renderer>& renderer : GetObject().FindAllBelow<Renderer>(Include::Inactive))
        renderer->SetEnabled(present);
    for (const Ref<Collider>& collider : GetObject().FindAllBelow<Collider>(Include::Inactive))
        collider->SetEnabled(present);
}

Bounds EnemyExplosion::ColliderBounds() const {
    const PooledList<Ref<Collider>> colliders = GetObject().FindAllBelow<Collider>();
    Bounds bounds = colliders.empty() ? Bounds{GetObject().Position(), {}} : colliders.front()->WorldBounds();
    for (const Ref<Collider>& collider : colliders) bounds.Include(collider->WorldBounds());
    return bounds;
}

Ref<Object> EnemyExplosion::FireEffect(Ref<ParticleEffect> source, Vector3 position, Quaternion rotation) {
    const Ref<SpawnPool> pool = SpawnPool::Named(EffectSpawnPoolName);
    const Ref<Object> effect = source && pool ? pool->Spawn(source->GetObject(), position, rotation) : nullptr;
    if (!effect) return {};
    WorldCollector::MarkAsMovable(*effect);
    ParticlePlayer::Play(effect->Find<ParticleEffect>());
    pool->Return(effect, PlayingTime(*source));
    return effect;
}

Routine EnemyExplosion::Drift(Ref<Object> effect, Vector3 velocity, float seconds) {
    for (co_await NextFrame(); effect && seconds > Clock::FrameTime(); co_await NextFrame()) {
        effect->SetPosition(effect->Position() + velocity * Clock::FrameTime());
        seconds -= Clock::FrameTime();
    }
}

void EnemyExplosion::SpawnFragments(const LightweightTransform& lane, float speed) const {
    const Ref<SpawnPool> pool = SpawnPool::Named(ChunkSpawnPoolName);
    if (!pool) return;
    const Vector3 forward = lane.Forwards() * speed * (1 + m_forwardImpulse) * 0.1f;
    for (const Ref<Object>& source : m_deathChunks) {
        const Ref<Object> fragment = pool->Spawn(source, GetObject().Position() + fragmentOffset, noRotation);
        if (!fragment) continue;
        WorldCollector::MarkAsMovable(*fragment);

        RandomGenerator& chance = CosmeticChance();
        const Quaternion tilt = FromAxisAngle(lane.Forwards(), chance.NextFloat(-m_angleVariation, m_angleVariation));
        RigidBody& body = fragment->Get<RigidBody>();
        body.SetVelocity({});
        body.SetAngularVelocity({});
        body.AddImpulse(forward + tilt * lane.Up() * m_upImpulse);
        const Vector3 spin{chance.NextFloat(0, 1), chance.NextFloat(0, 1), chance.NextFloat(0, 1)};
        body.AddTorqueImpulse(spin * m_angularVelocity);
        pool->Return(fragment, m_fragmentLifeSpan);
    }
}
