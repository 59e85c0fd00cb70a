#pragma once
#include "core/Engine.h"

namespace engine {
class SoundClip;
}

// Plays one sound of the interface, on activation or when an animation clip or a button calls Play.
class UISoundEffect : public Component {
public:
    void Play();

protected:
    void OnEnable() override;

private:
    Ref<SoundClip> m_audioClip;
    bool m_playOnAwake = false, m_playOnlyWhenActive = false;

    DESCRIBE(UISoundEffect, Component, m_audioClip, m_playOnAwake, m_playOnlyWhenActive, Play)
};
