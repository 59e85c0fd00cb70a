#pragma once
#include "progress/characters/ContentManager.h"

namespace engine {
class SoundClip;
}

// Knows which clip to play for each standard sound of a run. The clips of the current content set override the default
// clips, which are never unloaded.
class AudioContentManager : public ContentManager<AudioContentManager> {
public:
    ENUMERATION(OverridableClips, game_start, game_death, game_enemy_kill, game_revive, game_event_collectable,
                game_gold_ring_collect, game_vrisking, game_vrisking_once)
    using Clips = std::vector<std::pair<OverridableClips, Ref<SoundClip>>>;

    // The default sound collection, its bundle and its template all have this name.
    static constexpr std::string_view DefaultCollection = "default_audio";

    static void RegisterAudioClipCollection(std::string_view collectionID, const Clips& clips);
    static Ref<SoundClip> GetAudioClip(OverridableClips id); // null if there is no clip for this sound

    void UnloadContent() override;
    // Waits until the bundles for `referenceNames` are loaded. Then replaces the sounds from the previous call with the
    // sounds in these bundles.
    Routine LoadAudioPrefabs(Names referenceNames);

private:
    using ClipTable = std::array<Ref<SoundClip>, int(OverridableClips::game_vrisking_once) + 1>;

    ClipTable m_defaultAudioClips, m_overrideAudioClips;
    Ref<Object> m_instantiatedDefaultAudioPrefab;
    std::vector<Ref<Object>> m_instantiatedAudioPrefabs;

    DESCRIBE(AudioContentManager, ContentManager, m_contentList)
};
