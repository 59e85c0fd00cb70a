#pragma once
#include "engine/sound/SoundClip.h"
#include "run/content/AudioContentManager.h"

// Registers the standard sounds of a run from one audio bundle with the AudioContentManager.
class AudioClipCollection : public Component {
public:
    struct AudioBundlePair {
        AudioContentManager::OverridableClips m_id{};
        Ref<SoundClip> m_clip;
        DESCRIBE(AudioBundlePair, void, m_id, m_clip)
    };

protected:
    void OnCreate() override;

private:
    std::string m_collectionId;
    std::vector<AudioBundlePair> m_listing;

    DESCRIBE(AudioClipCollection, Component, m_collectionId, m_listing)
};
