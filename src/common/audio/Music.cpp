#include "common/audio/Music.h"
#include "common/audio/Audio.h"
#include "common/time/IndependantTimeDelta.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/Speakers.h"

REGISTER_TYPE(Music);

namespace {

constexpr float silenceAfterReturn = 1;

}

void Music::OnCreate() {
    s_instance = this;
    m_audioSource = GetObject().Get<SoundSource>();
    m_masterVolume = Speakers::Volume();
}

void Music::Play(Ref<SoundClip> clip, bool loops, float volume, bool force) {
    m_nextClip = clip;
    m_nextClipLoops = loops;
    m_targetVolume = volume;
    m_state = clip != m_currentClip && !force ? State::FadeOff : State::Playing;
}

void Music::OnUpdate() {
    m_masterVolume = std::max(m_masterVolume, Speakers::Volume());
    if (m_state == State::Playing && m_currentClip != m_nextClip) StartNextClip();

    const float step = IndependantTimeDelta::Delta() / m_volumeFadeTime;
    if (m_state == State::FadeOff) FadeOff(step);
    else if (m_state == State::Playing) m_volume = MoveTowards(m_volume, m_targetVolume, step);

    const float heard = Audio::AudioEnabled() && Audio::MusicEnabled() ? m_volume : 0;
    if (heard != m_audioSource->Volume()) m_audioSource->SetVolume(heard);
}

void Music::StartNextClip() {
    m_currentClip = m_nextClip;
    m_volume = m_targetVolume;
    m_audioSource->Stop();
    m_audioSource->SetVolume(0); // OnUpdate sets the real volume, which depends on the player's options
    m_audioSource->SetLoop(m_nextClipLoops);
    m_audioSource->SetClip(m_currentClip);
    m_audioSource->Play();
}

void Music::FadeOff(float step) {
    m_volume -= step;
    if (m_audioSource->Playing() && m_volume > 0) return;
    m_volume = 0;
    m_state = State::Playing;
}

void Music::AdvertPlaying(bool playing) {
    m_advertPlaying = playing;
    if (playing) Mute();
    else Speakers::SetVolume(m_masterVolume);
}

void Music::OnPause(bool paused) {
    Mute();
    if (!paused && !m_advertPlaying) m_fadeVolumeCoroutine = StartRoutine(FadeMasterVolumeIn());
}

void Music::Mute() {
    StopRoutine(m_fadeVolumeCoroutine);
    Speakers::SetVolume(0);
}

Routine Music::FadeMasterVolumeIn() {
    co_await RealSeconds(silenceAfterReturn);
    while (Speakers::Volume() != m_masterVolume) {
        co_await NextFrame();
        Speakers::SetVolume(MoveTowards(Speakers::Volume(), m_masterVolume, Clock::UnscaledFrameTime()));
    }
}
