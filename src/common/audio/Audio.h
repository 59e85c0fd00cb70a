#pragma once
#include "core/Engine.h"
#include "engine/sound/SoundClip.h"

class ActiveProperties;
namespace engine {
class SpawnPool;
}

// Plays the game's sound effects on a pool of sources, and keeps the player's two switches for effects and music.
// One for the whole game; lives in the game scene. Without it nothing is heard.
class Audio : public Component {
public:
    // Between two starts of a clip: equal sounds of one moment would only be too loud.
    static constexpr float ShortestPause = 0.05f;

    // The answer is a handle to that one sound; none if it is not played. A clip that has only just begun is not begun
    // again, unless it shall loop.
    static Ref<Object> PlayClip(Ref<SoundClip> clip, bool loop, float volume = 1) {
        return PlayClip(clip, loop, 1, volume);
    }
    static Ref<Object> PlayClip(Ref<SoundClip> clip, bool loop, float pitch, float volume) {
        return Play(clip, loop, pitch, volume * sfxVolumeMod);
    }
    // For what must stand out: without the damping that all other effects get.
    static Ref<Object> PlayClipOverrideVolumeModifier(Ref<SoundClip> clip, bool loop, float modifier) {
        return Play(clip, loop, 1, modifier);
    }

    static bool IsPlaying(Ref<SoundClip> clip); // also while the pause menu holds it
    static bool IsPlaying(Ref<Object> handle);
    static void Stop(Ref<SoundClip> clip); // the oldest, if it sounds several times
    static void Stop(Ref<Object>& handle); // and clears the handle
    static void StopAll();
    static void PauseAll();
    static void UnpauseAll();
    static bool Paused() { return Shared<State>().paused; }

    static bool SFXEnabled() { return Shared<State>().sfxVolume != 0; }
    static void SetSFXEnabled(bool enabled);
    static bool MusicEnabled() { return Shared<State>().musicVolume != 0; }
    static void SetMusicEnabled(bool enabled) { Shared<State>().musicVolume = enabled ? 1 : 0; }
    static bool AudioEnabled() { return Shared<State>().globalVolume != 0; } // false under an advert
    static void SetAudioEnabled(bool enabled);
    static void UpdateMenuAudio();

    // With the name and the length of each clip that starts.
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
