/*
 * Looks up the clip for a type of sound in the cue list and hands it to UISoundEffectManager. None
 * and types without a cue play nothing.
 */
#include "common/ui/effects/QVUIEffectManager.h"
#include "common/ui/sounds/UISoundEffectManager.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/sound/SoundClip.h"
#include <algorithm>

REGISTER_TYPE(QVUIEffectManager);

void QVUIEffectManager::PlayAudioClip(QVAudioTypes type) const {
    const auto cue = std::ranges::find(m_audioCueList, type, &QVAudioCueKVP::m_audioType);
    if (type != QVAudioTypes::None && cue != m_audioCueList.end()) UISoundEffectManager::Play(cue->m_audioClip);
}
