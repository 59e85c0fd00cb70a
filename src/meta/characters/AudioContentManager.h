#pragma once
#include "core/Engine.h"

namespace engine {
class SoundClip;
}

// Knows which clip plays for each standard sound of a run. A collection enters its clips when it is created.
// Stand-in: the last collection counts, there are no overrides, and the ContentRequirements load the default one.
class AudioContentManager {
public:
    ENUMERATION(OverridableClips, game_start, game_death, game_enemy_kill, game_revive, game_event_collectable,
                game_gold_ring_collect, game_vrisking, game_vrisking_once)
    using Clips = std::vector<std::pair<OverridableClips, Ref<SoundClip>>>;

    static void RegisterAudioClipCollection(std::string_view /*collectionID*/, const Clips& clips) {
        for (const auto& [id, clip] : clips) Shared<AudioContentManager>().m_clips[int(id)] = clip;
    }
    static Ref<SoundClip> GetAudioClip(OverridableClips id) { return Shared<AudioContentManager>().m_clips[int(id)]; }

private:
    std::array<Ref<SoundClip>, int(OverridableClips::game_vrisking_once) + 1> m_clips;
};
