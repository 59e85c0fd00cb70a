#include "common/ui/sounds/UISoundEffectManager.h"

#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundSource.h"

REGISTER_TYPE(UISoundEffectManager);

void UISoundEffectManager::Play(Ref<SoundClip> clip) {
    if (NotNull()) Instance()->PlayAudioClip(clip);
}

void UISoundEffectManager::PlayAudioClip(Ref<SoundClip> clip) {
    if (m_audioSource && clip) m_audioSource->PlayOnce(clip);
}

void UISoundEffectManager::PlayDelayedAudioClip(Ref<SoundClip> clip, float delay) {
    StartRoutine(CallAfter(Seconds(delay), [this, clip] { PlayAudioClip(clip); }));
}

void UISoundEffectManager::SetVolume(float volume) {
    if (m_audioSource) m_audioSource->SetVolume(volume);
}
