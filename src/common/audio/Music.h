#pragma once
#include "core/Engine.h"
#include "core/systems/HasInstance.h"

namespace engine {
class SoundClip;
class SoundSource;
}

// Plays one piece of music at a time on the source of its object, and moves its volume in real time. It also keeps the
// master volume down in the background and under adverts. GameMusic, beside it, chooses what is played.
class Music : public Component, public HasInstance<Music> {
public:
    static Ref<Music> Singleton() { return s_instance; }

    // Another clip begins once the present one has faded out; if forced, in the next frame. It never fades in.
    // Of a clip with several openings it takes the one whose turn it is.
    void Play(Ref<SoundClip> clip, bool loops, float volume, bool force = false, int turn = 0);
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

    float m_volumeFadeTime = 0.5f; // authored: from 1 to 0

    Ref<SoundSource> m_audioSource;
    State m_state = State::Stopped;
    Ref<SoundClip> m_currentClip, m_nextClip;
    bool m_nextClipLoops = true;
    int m_nextClipTurn = 0;
    float m_volume = 0, m_targetVolume = 0;

    float m_masterVolume = 0; // the highest so far
    bool m_advertPlaying = false;
    Ref<Running> m_fadeVolumeCoroutine;

    DESCRIBE(Music, Component, m_volumeFadeTime)
};
