#pragma once
#include "core/Engine.h"
#include "core/systems/HasInstance.h"

namespace engine {
class SoundClip;
class SoundSource;
}

// Plays one piece of music at a time, and fades it out before the next one. GameMusic, on the same object, chooses the
// music.
class Music : public Component, public HasInstance<Music> {
public:
    static Ref<Music> Singleton() { return s_instance; }

    // Fades out the current clip, then starts `clip`. If `force` is true, starts `clip` without the fade.
    void Play(Ref<SoundClip> clip, bool loops, float volume, bool force = false);
    void Fade(float volume) { m_targetVolume = volume; }
    void AdvertPlaying(bool playing);

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnPause(bool paused) override;

private:
    enum class State { Stopped, Playing, FadeOff };

    void StartNextClip();
    void FadeOff(float step);
    void Mute();
    Routine FadeMasterVolumeIn();

    float m_volumeFadeTime = 0.5f; // seconds to fade from 1 to 0

    Ref<SoundSource> m_audioSource;
    State m_state = State::Stopped;
    Ref<SoundClip> m_currentClip, m_nextClip;
    bool m_nextClipLoops = true;
    float m_volume = 0, m_targetVolume = 0;

    float m_masterVolume = 0; // volume of the Speakers while the game is not muted
    bool m_advertPlaying = false;
    Ref<Running> m_fadeVolumeCoroutine;

    DESCRIBE(Music, Component, m_volumeFadeTime)
};
