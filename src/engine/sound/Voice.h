#pragma once
#include "engine/sound/Speakers.h"

namespace engine {

// One playing sound of a SoundSource. The playback position is calculated from the clock, so a Voice needs no updates
// and no sound device.
class Voice {
public:
    void Start(SoundClip& clip, const Tuning& tuning);
    void Retune(const Tuning& tuning);
    void Pause();
    void Resume();
    void Stop();

    bool Sounding() const { return m_clip && !m_paused && (m_tuning.loop || Travelled() < m_clip->Length()); }
    bool Paused() const { return m_clip && m_paused; }
    double Position() const; // seconds from the start of the clip

private:
    double Travelled() const;
    void Settle();

    Ref<SoundClip> m_clip;
    Tuning m_tuning;
    // The last stored position in the clip, and the unscaled time at which it was stored.
    double m_position = 0, m_since = 0;
    bool m_paused = false;
    Speakers::Channel m_channel = Speakers::Channel::None;
};

}
