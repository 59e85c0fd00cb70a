#pragma once
#include "engine/sound/Speakers.h"

namespace engine {

// One playing of a clip, owned by a sound source. Where it stands follows from the clock alone, so it costs nothing in
// a frame; the speakers, if there are any, merely follow.
class Voice {
public:
    void Start(SoundClip& clip, const Tuning& tuning, float from = 0);
    void Retune(const Tuning& tuning);
    void Pause();
    void Resume();
    void Stop();

    bool Sounding() const { return m_clip && !m_paused && (m_tuning.loop || Travelled() < m_clip->Length()); }
    bool Paused() const { return m_clip && m_paused; }
    double Position() const; // seconds into the clip

private:
    double Travelled() const;
    void Settle();

    Ref<SoundClip> m_clip;
    Tuning m_tuning;
    double m_position = 0, m_since = 0; // where it stood at which unscaled time
    bool m_paused = false;
    Speakers::Channel m_channel = Speakers::Channel::None;
};

}
