/*
 * Routes interface sounds from the static Play through the singleton to one shared SoundSource,
 * dropping rapid repeats of the same clip.
 */
#include "common/ui/sounds/UISoundEffectManager.h"
#include "common/audio/Audio.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundSource.h"

REGISTER_TYPE(UISoundEffectManager);

void UISoundEffectManager::Play(Ref<SoundClip> clip) {
    if (NotNull()) Instance()->PlayAudioClip(clip);
}

void UISoundEffectManager::PlayAudioClip(Ref<SoundClip> clip) {
    if (!m_audioSource || !clip) return;
    const double now = Clock::UnscaledTime();
    // Only a repeat of the clip that played last is held back. A skipped request leaves
    // m_lastStart unchanged, so a steady stream of requests still sounds once per ShortestPause.
    if (clip == m_lastClip && now - m_lastStart < Audio::ShortestPause) return;
    m_lastClip = clip;
    m_lastStart = now;
    m_audioSource->PlayOnce(clip);
}

void UISoundEffectManager::PlayDelayedAudioClip(Ref<SoundClip> clip, float delay) {
    StartRoutine(CallAfter(Seconds(delay), [this, clip] { PlayAudioClip(clip); }));
}

void UISoundEffectManager::SetVolume(float volume) {
    if (m_audioSource) m_audioSource->SetVolume(volume);
}
