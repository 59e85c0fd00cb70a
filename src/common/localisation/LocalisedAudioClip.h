#pragma once
#include "core/Engine.h"

namespace engine {
class SoundClip;
}

// A sound that has a version of its own in some languages. Used as a field of the class that plays the sound.
class LocalisedAudioClip {
public:
    // Loads the clip for the current language from this bundle. Once a clip has been loaded, all later calls return
    // that clip, even for another language or bundle.
    Ref<SoundClip> GetAudioClip(std::string_view bundleName);
    const std::string& AssetName() const; // name of the clip for the current language

private:
    struct AudioOverride {
        bool enabled = false;
        std::string assetName;

        DESCRIBE(AudioOverride, void, enabled, assetName)
    };

    const AudioOverride& CurrentOverride() const;

    std::string m_assetName;
    AudioOverride m_englishOverride; // also used for all languages that are not listed here
    AudioOverride m_frenchOverride, m_italianOverride, m_germanOverride, m_spanishOverride, m_japaneseOverride;
    Ref<SoundClip> m_audioClip;

    DESCRIBE(LocalisedAudioClip, void, m_assetName, m_englishOverride, m_frenchOverride, m_italianOverride,
             m_germanOverride, m_spanishOverride, m_japaneseOverride)
};
