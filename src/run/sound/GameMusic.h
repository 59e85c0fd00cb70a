#pragma once
#include "common/AppModes.h"
#include "core/logging/ConditionalOutput.h"
#include "core/systems/HasInstance.h"
#include "run/environment/ShownZone.h"
#include "run/track/objects/SpringType.h"

class Music;
namespace engine {
class SoundClip;
class SoundSource;
}

// Chooses the music and its volume for the menus, for each zone and for boss battles. Must be on the same object as the
// Music component.
class GameMusic : public Component, public IConditionalLogger, public HasInstance<GameMusic> {
public:
    ENUMERATION(State, First, MainMenu, Game, Paused, Spring, ReviveDialog, Results)

    static Ref<GameMusic> Singleton() { return s_instance; }
    State GetState() const { return m_state; }

    bool HasTheme(int musicTrack) const {
        return std::size_t(musicTrack) < m_gameAudioClips.size() && m_gameAudioClips[musicTrack];
    }
    // Plays the music theme of the current zone. If the zone has none, the music doesn't change.
    void PlayInGameMusic(bool loops, float volume, bool force);
    void OnShowReviveDialog() { Enter(State::ReviveDialog, m_pausedVolume); }

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void Event_StartGameState(AppMode mode);
    void Event_OnNewGameStarted();
    void Event_OnRunEnded();
    void Event_RequestNewTrackMidGame(ShownZone::Request request) { m_zone.HeadFor(request); }
    void Event_OnSpringStart(SpringType);
    void Event_OnSpringDescent(float) { PlayInGameMusic(true, m_springVolume, false); }
    void Event_OnRunningAgain() { Enter(State::Game, m_fullVolume); }
    void Event_BossMusicStart();
    void Event_BossMusicEnd(float fadeTime);
    void Event_GameMusicStart(float fadeTime);

    void Enter(State state, float volume);
    void ResumeRun();
    void PlayMenuMusic(State state);
    void PlayBossMusic();
    Routine PlayInGameMusicAfterJingle();
    Routine Fade(float from, float to, float seconds);

    Ref<SoundClip> m_menuAudioClip;
    std::vector<Ref<SoundClip>> m_gameAudioClips; // the index is a zone's musicTrack
    float m_pausedVolume = 0.5f, m_springVolume = 0.5f;

    Ref<Music> m_music;
    Ref<SoundSource> m_audioSource;
    float m_fullVolume = 1;
    State m_state = State::First;
    ShownZone m_zone;
    bool m_bossBattleMusicStarted = false;
    Ref<Running> m_jingle, m_fade;

    DESCRIBE(GameMusic, Component, m_menuAudioClip, m_gameAudioClips, m_pausedVolume, m_springVolume,
             OnShowReviveDialog)
};
