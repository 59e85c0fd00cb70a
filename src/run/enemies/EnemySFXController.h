#pragma once
#include "core/Engine.h"
#include "engine/sound/SoundClip.h"

class ZoltSplineTracker;

// Plays the sounds when the enemy on the same object kills the runner or dies.
class EnemySFXController : public Component {
public:
    void OnZoltKill(ZoltSplineTracker& runner);
    void OnDeath(ZoltSplineTracker& runner, bool fromRespawn);

private:
    Ref<SoundClip> m_deathAudioClip, m_goldenDeathAudioClip, m_zoltDeathAudioClip;

    DESCRIBE(EnemySFXController, Component, m_deathAudioClip, m_goldenDeathAudioClip, m_zoltDeathAudioClip, OnZoltKill,
             OnDeath)
};
