#include "engine/sound/Voice.h"
#include "engine/base/Clock.h"
#include <cmath>

namespace engine {

void Voice::Start(SoundClip& clip, const Tuning& tuning) {
    Stop();
    if (clip.Length() <= 0) return;
    m_clip = clip;
    m_tuning = tuning;
    m_since = Clock::UnscaledTime();
    m_channel = Speakers::Play(clip, tuning);
}

void Voice::Retune(const Tuning& tuning) {
    Settle();
    m_tuning = tuning;
    Speakers::Retune(m_channel, tuning);
}

void Voice::Pause() {
    Settle();
    m_paused = true;
    Speakers::SetPaused(m_channel, true);
}

void Voice::Resume() {
    if (!Paused()) return;
    Settle();
    m_paused = false;
    Speakers::SetPaused(m_channel, false);
}

void Voice::Stop() {
    Speakers::Stop(m_channel);
    *this = {};
}

double Voice::Position() const { return Sounding() || Paused() ? std::fmod(Travelled(), m_clip->Length()) : 0; }

double Voice::Travelled() const {
    return m_paused ? m_position : m_position + (Clock::UnscaledTime() - m_since) * m_tuning.pitch;
}

// Stores the position that the sound has reached. Must be called before the sound is paused or resumed, and before its
// speed changes.
void Voice::Settle() {
    // Reset a sound that has ended. Otherwise it would start again when looping is switched on.
    if (!Sounding() && !Paused()) *this = {};
    m_position = Position();
    m_since = Clock::UnscaledTime();
}

}
