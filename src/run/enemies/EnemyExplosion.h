#pragma once
#include "core/maths/LightweightTransform.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/scene/SpawnPool.h"

class ZoltSplineTracker;

// Hides an enemy when it dies, and shows its explosion. Must be on the same object as the Enemy component.
class EnemyExplosion : public Component, public Pooled {
public:
    static constexpr std::string_view ChunkSpawnPoolName = "EnemySupportChunks";
    static constexpr std::string_view EffectSpawnPoolName = "EnemySupportEffects";

    std::span<const Ref<Object>> DeathChunks() const { return m_deathChunks; }
    void OnDeath(ZoltSplineTracker& runner, bool fromRespawn);

protected:
    void OnSpawned() override { SetPresent(true); }

private:
    void SetPresent(bool present);
    Bounds ColliderBounds() const;
    static Ref<Object> FireEffect(Ref<ParticleEffect> source, Vector3 position, Quaternion rotation);
    void SpawnFragments(const LightweightTransform& lane, float speed) const;
    static Routine Drift(Ref<Object> effect, Vector3 velocity, float seconds);

    std::vector<Ref<Object>> m_deathChunks; // templates of the fragments; each has a rigid body
    float m_forwardImpulse = 10, m_upImpulse = 5, m_angleVariation = 45, m_angularVelocity = 10;
    float m_fragmentLifeSpan = 3;
    Ref<ParticleEffect> m_deathParticleFX, m_vriskingDeathParticleFX;
    // How fast the explosion moves along the track, as a multiple of the runner's speed
    float m_particleForwardImpulse = 1;

    DESCRIBE(EnemyExplosion, Component, m_deathChunks, m_forwardImpulse, m_upImpulse, m_angleVariation,
             m_angularVelocity, m_fragmentLifeSpan, m_deathParticleFX, m_vriskingDeathParticleFX,
             m_particleForwardImpulse, OnDeath)
};
