#pragma once
#include "run/track/obstacles/Obstacle.h"

// Explodes at any touch, and then stays hidden until its lane has gone.
class ObstacleMine : public Obstacle, public Pooled {
public:
    void OnZoltKill(ZoltSplineTracker& runner) override { Explode(runner, 0); }
    void OnStumble(ZoltSplineTracker& runner) override;
    void OnDeath(ZoltSplineTracker& runner, bool skipEffects) override;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnSpawned() override { SetVisible(true); }
    void OnDespawned() override { ReturnBlasts(); }
    void OnDestroy() override { ReturnBlasts(); }

private:
    // An explosion, which travels on with the runner.
    struct ParticleInfo {
        Ref<Object> effect;
        Vector3 impulse;
        float time;
    };

    void SetVisible(bool visible);
    // Blast and fragments take along a share of this speed.
    void Explode(const ZoltSplineTracker& runner, float speed);
    void ShowBlast(const Vector3& centre, const Quaternion& rotation, const Vector3& impulse);
    void ThrowFragments(const Vector3& from, const Vector3& impulse);
    void ReturnBlasts();

    Ref<Object> m_particleSystemObject; // the burning fuse
    std::vector<Ref<Object>> m_fragmentsDatabase;
    float m_explosionForwardImpulse = 0.5f, m_explosionUpImpulse = 0.5f, m_fragmentLifeSpan = 5;
    Ref<ParticleEffect> m_explosionParticleEffect;
    float m_particleForwardImpulse = 0.5f;

    Ref<SpawnPool> m_supportSpawnPool;
    PooledList<ParticleInfo> m_particlesActive;

    DESCRIBE(ObstacleMine, Obstacle, m_particleSystemObject, m_fragmentsDatabase, m_explosionForwardImpulse,
             m_explosionUpImpulse, m_fragmentLifeSpan, m_explosionParticleEffect, m_particleForwardImpulse)
};
