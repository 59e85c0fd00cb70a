/*
 * Filters button events by trigger and cooldown, then draws a clip at random and plays it.
 */
#include "spare/common/ui/sounds/UIButtonSoundRandom.h"
#include "common/ui/sounds/UISoundEffectManager.h"
#include "engine/maths/CosmeticChance.h"
#include "engine/sound/SoundClip.h"

REGISTER_TYPE(UIButtonSoundRandom);

void UIButtonSoundRandom::PlayFor(Trigger happened) {
    if (happened != trigger || !Enabled() || !CanPlay() || audioClips.empty()) return;
    const int count = int(audioClips.size()), drawn = CosmeticChance().Next(count);
    // A repeated draw moves on to the next clip, wrapping at the end: with 3 clips, 2 after 2
    // becomes 0. A single clip repeats.
    m_lastPlayedID = drawn == m_lastPlayedID ? (drawn + 1) % count : drawn;
    m_lastPlayTime = Clock::Time();
    UISoundEffectManager::Play(audioClips[m_lastPlayedID]);
}
