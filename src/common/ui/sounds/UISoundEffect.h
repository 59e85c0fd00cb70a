#pragma once
#include "core/Engine.h"

namespace engine {
class SoundClip;
}

// One sound of the interface, played on activation or when a clip or a button asks.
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
