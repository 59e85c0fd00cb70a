#pragma once
#include "core/Engine.h"

namespace engine {
class SoundClip;
}

// A sound that some languages have a version of. It is a field of whoever plays it.
class LocalisedAudioClip {
public:
    // The first one that is found stays, whatever the language does after that.
    Ref<SoundClip> GetAudioClip(std::string_view bundleName);
    const std::string& AssetName() const; // in the current language

private:
    struct AudioOverride {
        bool enabled = false;
        std::string assetName;

        DESCRIBE(AudioOverride, void, enabled, assetName)
    };

    const AudioOverride& CurrentOverride() const;

    std::string m_assetName;
    AudioOverride m_englishOverride; // also for every language that has none of its own here
    AudioOverride m_frenchOverride, m_italianOverride, m_germanOverride, m_spanishOverride, m_japaneseOverride;
    Ref<SoundClip> m_audioClip;

    DESCRIBE(LocalisedAudioClip, void, m_assetName, m_englishOverride, m_frenchOverride, m_italianOverride,
             m_germanOverride, m_spanishOverride, m_japaneseOverride)
};
