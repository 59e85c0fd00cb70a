#pragma once
#include "core/Engine.h"
#include "engine/sound/SoundClip.h"

// Plays the sound of an exploding mine. It is on the mine's object and receives the same messages as the mine.
class ObstacleMineSFXController : public Component {
private:
    void OnDeath() { PlayBomb(); }
    void OnZoltKill() { PlayBomb(); }
    void OnStumble() { PlayBomb(); }
    void PlayBomb() const;

    Ref<SoundClip> m_bombAudioClip;

    DESCRIBE(ObstacleMineSFXController, Component, m_bombAudioClip, OnDeath, OnZoltKill, OnStumble)
};
