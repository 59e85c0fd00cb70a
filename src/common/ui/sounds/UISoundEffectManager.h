#pragma once
#include "core/Engine.h"
#include "core/systems/MonoSingleton.h"

namespace engine {
class SoundClip;
class SoundSource;
}

// Plays the sounds of the interface on one SoundSource, on which they can overlap.
class UISoundEffectManager : public MonoSingleton<UISoundEffectManager> {
public:
    // Does nothing without a clip or without an instance of this class.
    static void Play(Ref<SoundClip> clip);

    Ref<SoundSource> AudioSource() const { return m_audioSource; }
    void PlayAudioClip(Ref<SoundClip> clip);
    void PlayDelayedAudioClip(Ref<SoundClip> clip, float delay); // `delay` is in seconds of game time
    void SetVolume(float volume);

private:
    Ref<SoundSource> m_audioSource;

    Ref<SoundClip> m_lastClip;
    double m_lastStart = 0;

    DESCRIBE(UISoundEffectManager, MonoSingleton<UISoundEffectManager>, m_audioSource)
};
