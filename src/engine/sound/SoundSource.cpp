/*
 * Plays a main clip through m_voice and overlapping one-time clips through m_extras. The component
 * keeps the wanted volume, pitch and loop, and Tuned() turns them into the values for a voice,
 * both when a sound starts and when Retune() passes on a later change.
 */
#include "engine/sound/SoundSource.h"
#include "engine/maths/Scalar.h"
#include "engine/scene/Object.h"
#include <algorithm>

namespace engine {

REGISTER_TYPE(SoundSource);
DOWNLOADABLE(SoundSource, Play, Pause, Stop);

namespace {
constexpr float lowestPitch = 0.01f, highestPitch = 8;
}

void SoundSource::SetClip(Ref<SoundClip> clip) {
    if (clip != m_clip) m_voice.Stop();
    m_clip = clip;
}

void SoundSource::SetVolume(float volume) {
    m_volume = Clamp01(volume);
    Retune();
}

void SoundSource::SetPitch(float pitch) {
    m_pitch = pitch;
    Retune();
}

void SoundSource::SetLoop(bool loop) {
    m_loop = loop;
    Retune();
}

void SoundSource::Play() {
    if (!Audible()) return;
    // Resume() ignores voices that aren't paused. A main voice that is already playing starts
    // again from the beginning.
    for (Extra& extra : m_extras) extra.voice.Resume();
    if (m_voice.Paused()) m_voice.Resume();
    else if (m_clip) m_voice.Start(*m_clip, Tuned(1, m_loop));
}

void SoundSource::PlayOnce(Ref<SoundClip> clip, float volume) {
    if (!clip || !Audible()) return;
    // Drops ended extras, so that the list doesn't grow with each call. Paused ones must stay, or
    // Play() couldn't continue them.
    std::erase_if(m_extras, [](const Extra& extra) { return !extra.voice.Sounding() && !extra.voice.Paused(); });
    m_extras.emplace_back(Extra{.volume = volume}).voice.Start(*clip, Tuned(volume, false));
}

void SoundSource::Pause() {
    m_voice.Pause();
    for (Extra& extra : m_extras) extra.voice.Pause();
}

void SoundSource::Stop() {
    m_voice.Stop();
    for (Extra& extra : m_extras) extra.voice.Stop();
}

bool SoundSource::Playing() const {
    return m_voice.Sounding() || std::ranges::any_of(m_extras, &Voice::Sounding, &Extra::voice);
}

float SoundSource::Position() const { return m_voice.Position(); }

void SoundSource::OnEnable() {
    if (m_playOnActivation) Play();
}

// Returns whether the source may play sounds. Component::Active() can't be used here: it is false until this
// component's OnEnable() is called, and other components may call Play() before that.
bool SoundSource::Audible() const { return Enabled() && GetObject().Active(); }

Tuning SoundSource::Tuned(float volume, bool loop) const {
    // Also catches NaN, which fails the comparison: 0, -1 and NaN all give 0.01, and 20 gives 8.
    const float pitch = m_pitch > lowestPitch ? std::min(m_pitch, highestPitch) : lowestPitch;
    return {Clamp01(m_volume * volume), pitch, loop};
}

// Extras keep their own volume for this: one at 0.5 in a source set to 0.4 plays at 0.2.
void SoundSource::Retune() {
    m_voice.Retune(Tuned(1, m_loop));
    for (Extra& extra : m_extras) extra.voice.Retune(Tuned(extra.volume, false));
}

}
