#pragma once
#include "core/Engine.h"
#include "engine/sound/SoundClip.h"

class ActiveProperties;
namespace engine {
class SpawnPool;
}

// Plays sound effects on a pool of sound sources, and stores whether the player has switched effects and music on.
// Belongs to the game scene.
class Audio : public Component {
public:
    // Seconds before the same clip can start again. Two equal sounds at the same moment would only be too loud.
    static constexpr float ShortestPause = 0.05f;

    // Plays a clip and returns a handle to the sound. Returns null if no sound was started, for example because the
    // same clip has just begun.
    static Ref<Object> PlayClip(Ref<SoundClip> clip, bool loop, float volume = 1) {
        return PlayClip(clip, loop, 1, volume);
    }
    static Ref<Object> PlayClip(Ref<SoundClip> clip, bool loop, float pitch, float volume) {
        return Play(clip, loop, pitch, volume * sfxVolumeMod);
    }
    // Plays a clip at the volume `modifier`. In contrast, PlayClip plays a clip at only 40% of the given volume.
    static Ref<Object> PlayClipOverrideVolumeModifier(Ref<SoundClip> clip, bool loop, float modifier) {
        return Play(clip, loop, 1, modifier);
    }

    // Also returns true while the clip is paused, and until its source is returned to the pool, up to 0.3 seconds after
    // the end.
    static bool IsPlaying(Ref<SoundClip> clip);
    static bool IsPlaying(Ref<Object> handle);
    static void Stop(Ref<SoundClip> clip); // stops the oldest sound if the clip plays several times
    static void Stop(Ref<Object>& handle); // also sets the handle to null
    static void StopAll();
    static void PauseAll();
    static void UnpauseAll();
    static bool Paused() { return Shared<State>().paused; }

    static bool SFXEnabled() { return Shared<State>().sfxVolume != 0; }
    static void SetSFXEnabled(bool enabled);
    static bool MusicEnabled() { return Shared<State>().musicVolume != 0; }
    static void SetMusicEnabled(bool enabled) { Shared<State>().musicVolume = enabled ? 1 : 0; }
    // Returns false while an advert plays, because adverts mute the game.
    static bool AudioEnabled() { return Shared<State>().globalVolume != 0; }
    static void SetAudioEnabled(bool enabled);
    static void UpdateMenuAudio();

    // The listeners are called whenever a clip starts, with the clip's name and its length in seconds.
    static Listeners<std::string_view, float>& OnPlayed() { return Shared<State>().onPlayed; }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    static constexpr float sfxVolumeMod = 0.4f;

    struct State {
        float musicVolume = 1, sfxVolume = 1, globalVolume = 1;
        bool paused = false;
        Ref<Object> sourceTemplate;
        Ref<SpawnPool> pool;
        Listeners<std::string_view, float> onPlayed;
    };

    static Ref<Object> Play(Ref<SoundClip> clip, bool loop, float pitch, float ownVolume);
    static void MakeRoom();
    static float SwitchedVolume() { return Shared<State>().sfxVolume * Shared<State>().globalVolume; }
    static PooledList<Ref<Object>> HandedOutSources();
    static Ref<Object> FindSourceOf(Ref<SoundClip> clip);
    static bool HasJustBegun(Ref<SoundClip> clip);

    void Event_OnGameDataSaveRequest();
    void Event_OnGameDataLoaded(const ActiveProperties& properties);

    float m_cleanUpTimer = 0;

    DESCRIBE(Audio, Component)
};
