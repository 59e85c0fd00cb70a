/*
 * Plays the short clip or the end clip of a countdown through UISoundEffectManager.
 */
#include "ui/sounds/UICountdownAudio.h"

#include "engine/sound/SoundClip.h"
#include "ui/sounds/UISoundEffectManager.h"

REGISTER_TYPE(UICountdownAudio);

void UICountdownAudio::playShortClip() { UISoundEffectManager::Play(m_shortClip); }
void UICountdownAudio::playEndClip() { UISoundEffectManager::Play(m_endClip); }
