#pragma once
#include "engine/scene/Component.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/Voice.h"
#include <vector>

namespace engine {

// Plays clips straight to the ears. Sounds go on while the time scale is 0 and end by the unscaled clock, after
// length / pitch, with or without a sound device. Changes count for what is sounding; switching it off stops all.
class SoundSource final : public Component {
public:
    Ref<SoundClip> Clip() const { return m_clip; }
    void SetClip(Ref<SoundClip> clip); // another one stops the present one
    float Volume() const { return m_volume; }
    void SetVolume(float volume); // 0 to 1
    float Pitch() const { return m_pitch; }
    void SetPitch(float pitch); // the speed too
    bool Loop() const { return m_loop; }
    void SetLoop(bool loop);
    bool PlaysOnActivation() const { return m_playOnActivation; }
    void SetPlaysOnActivation(bool plays) { m_playOnActivation = plays; }

    // From the beginning; after a pause from where it stood.
    void Play();
    void PlayFrom(float seconds); // into the clip
    // Once, over whatever else sounds here. Its volume multiplies the source's.
    void PlayOnce(Ref<SoundClip> clip, float volume = 1);
    void Pause();
    void Stop();
    bool Playing() const;   // only while something sounds
    float Position() const; // seconds into its clip

protected:
    void OnEnable() override;
    void OnDisable() override { Stop(); }
    void OnDestroy() override { Stop(); }
    void OnValuesWritten() override { Retune(); }

private:
    struct Extra {
        Voice voice;
        float volume = 1;
    };

    bool Audible() const;
    Tuning Tuned(float volume, bool loop) const;
    void Retune();

    Ref<SoundClip> m_clip;
    float m_volume = 1, m_pitch = 1;
    bool m_loop = false, m_playOnActivation = false;

    Voice m_voice;
    PooledList<Extra> m_extras;

    DESCRIBE(SoundSource, Component, m_clip, m_volume, m_pitch, m_loop, m_playOnActivation, Play, Pause, Stop)
};

}
