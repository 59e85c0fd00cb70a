/*
 * Makes a mine explode and looks after what the explosion leaves behind. The three collision
 * callbacks lead to Explode, which hides the mine and spawns a blast and fragments from the
 * support pool fetched in OnStart. Blasts are tracked in m_particlesActive, where OnUpdate moves
 * them and returns them when their time is up. Fragments are left to physics and a timed return.
 */
#include "run/track/obstacles/ObstacleMine.h"
#include "engine/maths/CosmeticChance.h"
#include "engine/physics/RigidBody.h"
#include "run/effects/ParticlePlayer.h"
#include "run/lanes/WorldCollector.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/track/obstacles/RingLossResolver.h"

REGISTER_TYPE(ObstacleMine);

namespace {

constexpr float blastHeight = 2, impulsePerSpeed = 0.1f, widestTilt = 30;

}

void ObstacleMine::OnCreate() {
    Obstacle::OnCreate();
    m_collider = GetObject().FindBelow<Collider>();
    // ZoltDeath is the outcome for a runner without rings.
    SetCollisionResolver(std::make_unique<RingLossResolver>(CollisionResolver::ResolutionType::ZoltDeath));
}

void ObstacleMine::OnStart() { m_supportSpawnPool = SpawnPool::Named("ObstaclesSupport"); }

void ObstacleMine::OnStumble(ZoltSplineTracker& runner) { Explode(runner, runner.Speed()); }

// With skipEffects, the debris of Smash is left out, and the explosion still appears but gets no
// forward motion.
void ObstacleMine::OnDeath(ZoltSplineTracker& runner, bool skipEffects) {
    if (!skipEffects && Zolt::IsBoosting()) Smash(runner);
    Explode(runner, skipEffects ? 0 : runner.Speed());
}

// An exploded mine is hidden, so OnSpawned calls this with true to show it again when the pool
// reuses it.
void ObstacleMine::SetVisible(bool visible) {
    if (visible) Activate();
    else Deactivate();
    if (m_particleSystemObject) m_particleSystemObject->SetActive(visible);
}

void ObstacleMine::Explode(const ZoltSplineTracker& runner, float speed) {
    SetVisible(false);
    if (!m_supportSpawnPool) return;

    // The blast is centred above the runner, not on the mine.
    const Vector3 centre = runner.GetObject().Position() + Direction::up * blastHeight;
    const Vector3 velocity = runner.IdealPosition().Forwards() * speed;
    // With the default settings and a speed of 20, the blast drifts at 20 * 0.5 = 10 units per
    // second, and the fragments get a forward impulse of 20 * 1.5 * 0.1 = 3.
    ShowBlast(centre, runner.GetObject().Rotation(), velocity * m_particleForwardImpulse);
    ThrowFragments(centre, velocity * (1 + m_explosionForwardImpulse) * impulsePerSpeed);
}

void ObstacleMine::ShowBlast(const Vector3& centre, const Quaternion& rotation, const Vector3& impulse) {
    if (!m_explosionParticleEffect) return;
    const Ref<Object> blast = m_supportSpawnPool->Spawn(m_explosionParticleEffect->GetObject(), centre, rotation);
    if (!blast) return;
    WorldCollector::MarkAsMovable(*blast);
    ParticlePlayer::Play(blast->Find<ParticleEffect>());
    m_particlesActive.push_back(
        {blast, impulse, m_explosionParticleEffect->Duration() + m_explosionParticleEffect->Lifetime()});
}

void ObstacleMine::ThrowFragments(const Vector3& from, const Vector3& impulse) {
    for (const Ref<Object>& source : m_fragmentsDatabase) {
        const Ref<Object> fragment = m_supportSpawnPool->Spawn(source, from, GetObject().Rotation());
        if (!fragment) continue;
        WorldCollector::MarkAsMovable(*fragment);
        RandomGenerator& chance = CosmeticChance();
        const Vector3 tilt{chance.NextFloat(-widestTilt, widestTilt), 0, chance.NextFloat(-widestTilt, widestTilt)};
        // Tilts the upward push at random, by up to widestTilt either way on two axes, so that the
        // fragments fly apart although they start at one point.
        const Vector3 push = impulse + FromEuler(tilt) * Direction::up * m_explosionUpImpulse;
        RigidBody& body = fragment->Get<RigidBody>();
        body.AddImpulse(push);
        body.AddTorqueImpulse(push);
        // The return is scheduled at once, so the mine needn't keep track of its fragments.
        m_supportSpawnPool->Return(fragment, m_fragmentLifeSpan);
    }
}

void ObstacleMine::OnUpdate() {
    for (ParticleInfo& blast : m_particlesActive) {
        blast.time -= Clock::FrameTime();
        // The time has already been reduced, so the entry of a vanished effect still expires and
        // is erased.
        if (!blast.effect) continue;
        if (blast.time > 0) blast.effect->SetPosition(blast.effect->Position() + blast.impulse * Clock::FrameTime());
        else m_supportSpawnPool->Return(blast.effect);
    }
    // Erased after the loop, because removing entries inside it would break the iteration. The
    // condition matches the one for returning a blast, so no blast is returned twice.
    std::erase_if(m_particlesActive, [](const ParticleInfo& blast) { return blast.time <= 0; });
    // Comes last because it may destroy the mine, and OnDestroy and OnDespawned clear the list
    // used above.
    Obstacle::OnUpdate();
}

// Clearing the list means that a second call, such as OnDestroy after OnDespawned, finds nothing
// to return.
void ObstacleMine::ReturnBlasts() {
    for (const ParticleInfo& blast : m_particlesActive)
        if (m_supportSpawnPool) m_supportSpawnPool->Return(blast.effect);
    m_particlesActive.clear();
}
