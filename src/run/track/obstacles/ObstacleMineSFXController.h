#pragma once
#include "core/Engine.h"
#include "engine/sound/SoundClip.h"

// The bang of a mine. It stands on the mine's object and hears the same messages.
class ObstacleMineSFXController : public Component {
private:
    void OnDeath() { PlayBomb(); }
    void OnZoltKill() { PlayBomb(); }
    void OnStumble() { PlayBomb(); }
    void PlayBomb() const;

    Ref<SoundClip> m_bombAudioClip;

    DESCRIBE(ObstacleMineSFXController, Component, m_bombAudioClip, OnDeath, OnZoltKill, OnStumble)
};
