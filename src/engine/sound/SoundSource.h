#pragma once
#include "engine/scene/Component.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/Voice.h"
#include <vector>

namespace engine {

// Plays clips, equally loud wherever its object is. Sounds also play while the time scale is 0. The settings can be
// changed while a sound is playing. Disabling the component stops all its sounds.
class SoundSource final : public Component {
public:
    Ref<SoundClip> Clip() const { return m_clip; }
    void SetClip(Ref<SoundClip> clip); // a different clip stops the current one
    float Volume() const { return m_volume; }
    void SetVolume(float volume); // 0 to 1
    float Pitch() const { return m_pitch; }
    void SetPitch(float pitch); // 2 plays twice as fast and one octave higher
    bool Loop() const { return m_loop; }
    void SetLoop(bool loop);
    void SetPlaysOnActivation(bool plays) { m_playOnActivation = plays; }

    // Starts the clip from the beginning, or continues it after Pause().
    void Play();
    // Plays a clip once, on top of all other sounds of this source. Its volume is multiplied by the source's volume.
    void PlayOnce(Ref<SoundClip> clip, float volume = 1);
    void Pause();
    void Stop();
    bool Playing() const;   // false while paused
    float Position() const; // seconds from the start of the clip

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
