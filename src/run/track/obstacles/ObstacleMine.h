#pragma once
#include "run/track/obstacles/Obstacle.h"

// A mine that explodes when the runner touches it. Then it stays hidden until its track piece is destroyed.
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
    // The particle effect of an explosion. Moves along the track in the runner's direction.
    struct ParticleInfo {
        Ref<Object> effect;
        Vector3 impulse;
        float time;
    };

    void SetVisible(bool visible);
    // Hides the mine and shows its explosion. `speed` is the runner's speed, or 0 if the explosion shouldn't move along
    // with the runner.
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
