#pragma once
#include "core/Engine.h"

// Stores data about the sound that a pooled sound source plays. Used by the class Audio.
class AudioSourceParams : public Component {
public:
    bool IsPaused() const { return m_paused; }
    void SetIsPaused(bool paused) { m_paused = paused; }
    float OwnVolume() const { return m_ownVolume; } // volume of the sound before the player's options are applied
    void SetOwnVolume(float volume) { m_ownVolume = volume; }

private:
    bool m_paused = false;
    float m_ownVolume = 1;

    DESCRIBE(AudioSourceParams, Component)
};
