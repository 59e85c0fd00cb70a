#pragma once
#include "core/Engine.h"

namespace engine {
class SoundClip;
}

// Plays the ticks and the last sound of a countdown. The countdown's animation clip calls these functions.
class UICountdownAudio : public Component {
public:
    void playShortClip();
    void playEndClip();

private:
    Ref<SoundClip> m_shortClip, m_endClip;

    DESCRIBE(UICountdownAudio, Component, m_shortClip, m_endClip, playShortClip, playEndClip)
};
