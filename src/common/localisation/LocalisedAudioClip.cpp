/*
 * Chooses a clip name by the current language, loads the clip on first use and keeps it in
 * m_audioClip.
 */
#include "common/localisation/LocalisedAudioClip.h"
#include "common/bundles/AssetManager.h"
#include "common/localisation/Language.h"
#include "engine/sound/SoundClip.h"

Ref<SoundClip> LocalisedAudioClip::GetAudioClip(std::string_view bundleName) {
    // With an empty name nothing is loaded, and the result is null until a name is set.
    if (!m_audioClip && !AssetName().empty())
        m_audioClip = AssetManager::Instance()->LoadAsset<SoundClip>(AssetName(), bundleName);
    return m_audioClip;
}

const std::string& LocalisedAudioClip::AssetName() const {
    const AudioOverride& version = CurrentOverride();
    // A disabled override falls back to m_assetName, not to the English override, even if that one
    // is enabled.
    return version.enabled ? version.assetName : m_assetName;
}

const LocalisedAudioClip::AudioOverride& LocalisedAudioClip::CurrentOverride() const {
    switch (Language::GetLanguage()) {
    case Languages::French: return m_frenchOverride;
    case Languages::Italian: return m_italianOverride;
    case Languages::German: return m_germanOverride;
    case Languages::Spanish: return m_spanishOverride;
    case Languages::Japanese: return m_japaneseOverride;
    default: return m_englishOverride;
    }
}
