#pragma once
#include "core/Engine.h"
#include "engine/particles/ParticleEffect.h"

// A particle effect that follows the character and points backwards. Shows nothing if no effect is set.
class ZoltParticleSystem {
public:
    enum class PlayRequest { Play, DoNotPlay, FinishCurrentPlay };

    void Play();
    void Update(PlayRequest request, const Object& anchor, float jumpHeight);

private:
    Ref<ParticleEffect> m_particles;
    bool m_stickToGround = false;
    bool m_isPlaying = false;

    DESCRIBE(ZoltParticleSystem, void, m_particles, m_stickToGround)
};
