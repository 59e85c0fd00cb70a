#pragma once
#include "core/Engine.h"

// What Audio remembers about the sound on one of its pooled sources.
class AudioSourceParams : public Component {
public:
    bool IsPaused() const { return m_paused; }
    void SetIsPaused(bool paused) { m_paused = paused; }
    float OwnVolume() const { return m_ownVolume; } // before the player's switches
    void SetOwnVolume(float volume) { m_ownVolume = volume; }

private:
    bool m_paused = false;
    float m_ownVolume = 1;

    DESCRIBE(AudioSourceParams, Component)
};
