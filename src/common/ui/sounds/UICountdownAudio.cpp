/*
 * Hands the countdown's two clips to the shared UISoundEffectManager, so a call without a clip or
 * an instance is silent.
 */
#include "common/ui/sounds/UICountdownAudio.h"
#include "common/ui/sounds/UISoundEffectManager.h"
#include "engine/sound/SoundClip.h"

REGISTER_TYPE(UICountdownAudio);

void UICountdownAudio::playShortClip() { UISoundEffectManager::Play(m_shortClip); }
void UICountdownAudio::playEndClip() { UISoundEffectManager::Play(m_endClip); }
