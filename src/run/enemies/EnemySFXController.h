#pragma once
#include "core/Engine.h"
#include "engine/sound/SoundClip.h"

class ZoltSplineTracker;

// The sounds with which the enemy on its object wins and loses.
class EnemySFXController : public Component {
public:
    void OnZoltKill(ZoltSplineTracker& runner);
    void OnDeath(ZoltSplineTracker& runner, bool fromRespawn);

private:
    // An enemy with a death clip dies with that of the content set; its own serves where the set has none.
    Ref<SoundClip> m_deathAudioClip, m_goldenDeathAudioClip, m_zoltDeathAudioClip;

    DESCRIBE(EnemySFXController, Component, m_deathAudioClip, m_goldenDeathAudioClip, m_zoltDeathAudioClip, OnZoltKill,
             OnDeath)
};
