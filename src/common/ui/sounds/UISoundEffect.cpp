/*
 * Sends one clip to UISoundEffectManager on activation or on request; with m_playOnlyWhenActive
 * set, requests to an inactive object are ignored.
 */
#include "common/ui/sounds/UISoundEffect.h"
#include "common/ui/sounds/UISoundEffectManager.h"
#include "engine/sound/SoundClip.h"

REGISTER_TYPE(UISoundEffect);
DOWNLOADABLE(UISoundEffect, Play);

void UISoundEffect::Play() {
    if (Active() || !m_playOnlyWhenActive) UISoundEffectManager::Play(m_audioClip);
}

void UISoundEffect::OnEnable() {
    if (m_playOnAwake) Play();
}
