#pragma once
#include "progress/characters/ContentManager.h"

namespace engine {
class SoundClip;
}

// Knows which clip plays for each standard sound of a run: that of the content set's collection, or else the default
// one's, which is never unloaded. A collection enters its clips when it is created.
class AudioContentManager : public ContentManager<AudioContentManager> {
public:
    ENUMERATION(OverridableClips, game_start, game_death, game_enemy_kill, game_revive, game_event_collectable,
                game_gold_ring_collect, game_vrisking, game_vrisking_once)
    using Clips = std::vector<std::pair<OverridableClips, Ref<SoundClip>>>;

    static constexpr std::string_view DefaultCollection = "default_audio"; // its name, its bundle and its template

    static void RegisterAudioClipCollection(std::string_view collectionID, const Clips& clips);
    static Ref<SoundClip> GetAudioClip(OverridableClips id); // may be none

    void UnloadContent() override;
    // Makes the collections in the place of the last set's, once the bundles are in.
    Routine LoadAudioPrefabs(Names referenceNames);

private:
    using ClipTable = std::array<Ref<SoundClip>, int(OverridableClips::game_vrisking_once) + 1>;

    ClipTable m_defaultAudioClips, m_overrideAudioClips;
    Ref<Object> m_instantiatedDefaultAudioPrefab;
    std::vector<Ref<Object>> m_instantiatedAudioPrefabs;

    DESCRIBE(AudioContentManager, ContentManager, m_contentList)
};
