#pragma once
#include "engine/scene/SpawnPool.h"
#include "run/track/objects/SpringTV.h"

// Throws the runner into the air and on to a new track. The SpringTV above the spring stores where the spring leads.
class Spring : public SpawnableObject, public Pooled {
public:
    void SetTV(SpringTV& tv);
    SpringTV::Type GetSpringTVType() const { return m_tv->SpringType(); }
    int GetDestination() const { return m_tv->SpringDestination(); }
    SpringTV::CreateFlags GetCreateFlags() const { return m_tv->SpringCreateFlags(); }

    // Disables the collider after the runner has touched the spring, so that the spring throws only once.
    void OnCollision() { SetTouchable(false); }

protected:
    void OnCreate() override;
    void OnEnable() override { Arm(); }
    void OnSpawned() override { Arm(); }

private:
    void Arm();
    void SetTouchable(bool touchable);
    void RefreshBoosterAura();
    Routine ShowBoosterAura();

    Ref<ParticleEffect> m_boosterParticles;

    Ref<SpringTV> m_tv;

    DESCRIBE(Spring, SpawnableObject, m_boosterParticles)
};
