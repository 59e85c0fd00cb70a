#include "run/content/AudioContentManager.h"
#include "common/bundles/AssetManager.h"
#include "engine/sound/SoundClip.h"

REGISTER_TYPE(AudioContentManager);

void AudioContentManager::RegisterAudioClipCollection(std::string_view collectionID, const Clips& clips) {
    if (IsNull()) return;
    ClipTable& table =
        collectionID == DefaultCollection ? Instance()->m_defaultAudioClips : Instance()->m_overrideAudioClips;
    table = {};
    for (const auto& [id, clip] : clips) table[int(id)] = clip;
}

// Returns the clip of the current content set. If there is none, or if its bundle has been unloaded, returns the
// default clip.
Ref<SoundClip> AudioContentManager::GetAudioClip(OverridableClips id) {
    if (IsNull()) return {};
    const Ref<SoundClip> clip = Instance()->m_overrideAudioClips[int(id)];
    return clip ? clip : Instance()->m_defaultAudioClips[int(id)];
}

void AudioContentManager::UnloadContent() {
    for (const ContentItem& item : m_contentList)
        if (item.m_bundleName != DefaultCollection) AssetManager::Instance()->UnloadBundle(item.m_bundleName);
}

Routine AudioContentManager::LoadAudioPrefabs(Names referenceNames) {
    co_await Until([&] { return AssetBundlesLoaded(referenceNames); });
    for (const Ref<Object>& collection : std::exchange(m_instantiatedAudioPrefabs, {}))
        if (collection) collection->Destroy();
    m_overrideAudioClips = {};

    for (const std::string& name : referenceNames) {
        const std::string_view bundle = GetBundleName(name);
        const Ref<Object> collection =
            bundle.empty() ? nullptr : AssetManager::Instance()->LoadAsset<Object>(bundle, bundle);
        if (!collection) continue;
        if (bundle != DefaultCollection) m_instantiatedAudioPrefabs.push_back(collection->Copy(GetObject()));
        else if (!m_instantiatedDefaultAudioPrefab) m_instantiatedDefaultAudioPrefab = collection->Copy(GetObject());
    }
}
