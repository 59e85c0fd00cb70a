#pragma once
#include "core/Engine.h"

namespace engine {
class SoundClip;
}

// The tick and the last sound of a count-down, for its clip to call.
class UICountdownAudio : public Component {
public:
    void playShortClip();
    void playEndClip();

private:
    Ref<SoundClip> m_shortClip, m_endClip;

    DESCRIBE(UICountdownAudio, Component, m_shortClip, m_endClip, playShortClip, playEndClip)
};
