#include "run/content/AudioClipCollection.h"

REGISTER_TYPE(AudioClipCollection);

void AudioClipCollection::OnCreate() {
    AudioContentManager::Clips clips;
    for (const AudioBundlePair& pair : m_listing) clips.emplace_back(pair.m_id, pair.m_clip);
    AudioContentManager::RegisterAudioClipCollection(m_collectionId, clips);
}
