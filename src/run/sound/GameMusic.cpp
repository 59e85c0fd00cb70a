#include "run/sound/GameMusic.h"
#include "common/audio/Music.h"
#include "common/events/EventDispatch.h"
#include "common/time/IndependantTimeDelta.h"
#include "engine/sound/SoundSource.h"
#include "run/bosses/BossState.h"
#include "run/content/AudioContentManager.h"
#include "run/track/zones/ZoneInfo.h"
#include "services/adverts/FullScreenAdverts.h"

REGISTER_TYPE(GameMusic);

static const LogCategory<GameMusic> logCategory;

void GameMusic::OnCreate() {
    s_instance = this;
    m_music = GetObject().Get<Music>();
    m_audioSource = GetObject().Get<SoundSource>();
    m_fullVolume = m_audioSource->Volume(); // must be read before Music changes the volume in its first update
}

void GameMusic::OnStart() {
    EventDispatch::RegisterInterest("StartGameState", this, &GameMusic::Event_StartGameState);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &GameMusic::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnGameFinished", this, &GameMusic::Event_OnRunEnded);
    EventDispatch::RegisterInterest("RunCancelled", this, &GameMusic::Event_OnRunEnded);
    EventDispatch::RegisterInterest("RequestNewTrackMidGame", this, &GameMusic::Event_RequestNewTrackMidGame);
    EventDispatch::RegisterInterest("OnSpringStart", this, &GameMusic::Event_OnSpringStart);
    EventDispatch::RegisterInterest("OnSpringDescent", this, &GameMusic::Event_OnSpringDescent);
    EventDispatch::RegisterInterest("OnSpringEnd", this, &GameMusic::Event_OnRunningAgain);
    EventDispatch::RegisterInterest("OnZoltResurrection", this, &GameMusic::Event_OnRunningAgain);
    EventDispatch::RegisterInterest("BossMusicStart", this, &GameMusic::Event_BossMusicStart);
    EventDispatch::RegisterInterest("BossMusicEnd", this, &GameMusic::Event_BossMusicEnd);
    EventDispatch::RegisterInterest("GameMusicStart", this, &GameMusic::Event_GameMusicStart);
    StartRoutine(WatchFullScreenAdverts(this, Bind<&Music::AdvertPlaying>(m_music.Get())));
}

void GameMusic::PlayInGameMusic(bool loops, float volume, bool force) {
    const TrackDatabase::ZoneInfo* zone = m_zone.Record();
    if (!zone || !HasTheme(zone->musicTrack)) return;
    m_music->Play(m_gameAudioClips[zone->musicTrack], loops, volume, force);
}

void GameMusic::Enter(State state, float volume) {
    ConditionalLog("From {} to {}", NameOf(m_state), NameOf(state));
    m_state = state;
    m_music->Fade(volume);
}

void GameMusic::Event_StartGameState(AppMode mode) {
    if (mode == AppMode::PauseMenu) Enter(State::Paused, m_pausedVolume);
    else if (mode == AppMode::Game) ResumeRun();
    else if (mode == AppMode::Menu) PlayMenuMusic(State::MainMenu);
}

void GameMusic::ResumeRun() {
    m_state = State::Game;
    if (m_bossBattleMusicStarted) PlayBossMusic();
    else if (m_audioSource->Playing()) m_music->Fade(m_fullVolume);
    else PlayInGameMusic(true, m_fullVolume, false);
}

void GameMusic::PlayMenuMusic(State state) {
    // Stop the routines that belong to the run. Otherwise, they would change the music in the menus.
    StopRoutine(m_jingle);
    StopRoutine(m_fade);
    m_state = state;
    m_music->Play(m_menuAudioClip, true, m_fullVolume);
}

void GameMusic::Event_OnRunEnded() {
    PlayMenuMusic(State::Results);
    m_zone.Reset();
}

void GameMusic::Event_OnNewGameStarted() {
    m_state = State::Game;
    m_bossBattleMusicStarted = false;
    const Ref<SoundClip> jingle = AudioContentManager::GetAudioClip(AudioContentManager::OverridableClips::game_start);
    if (!jingle) return PlayInGameMusic(true, m_fullVolume, true);

    m_music->Play(jingle, false, m_fullVolume, true);
    StopRoutine(m_jingle);
    m_jingle = StartRoutine(PlayInGameMusicAfterJingle());
}

Routine GameMusic::PlayInGameMusicAfterJingle() {
    co_await Until([this] { return !m_audioSource->Playing(); });
    PlayInGameMusic(true, m_state == State::Paused ? m_pausedVolume : m_fullVolume, false);
}

void GameMusic::Event_OnSpringStart(SpringType) {
    m_state = State::Spring;
    if (!m_bossBattleMusicStarted) m_music->Fade(m_springVolume);
}

void GameMusic::PlayBossMusic() {
    if (const Ref<SoundClip> theme = BossState::GetMusic()) m_music->Play(theme, true, m_fullVolume);
}

void GameMusic::Event_BossMusicStart() {
    if (!std::exchange(m_bossBattleMusicStarted, true)) PlayBossMusic();
}

void GameMusic::Event_BossMusicEnd(float fadeTime) {
    if (!m_bossBattleMusicStarted) return;
    StopRoutine(m_fade);
    m_fade = StartRoutine(Fade(m_fullVolume, 0, fadeTime));
}

void GameMusic::Event_GameMusicStart(float fadeTime) {
    if (!std::exchange(m_bossBattleMusicStarted, false)) return;
    PlayInGameMusic(true, 0, true);
    StopRoutine(m_fade);
    m_fade = StartRoutine(Fade(0, m_springVolume, fadeTime));
}

Routine GameMusic::Fade(float from, float to, float seconds) {
    for (float time = 0; time < seconds; time += IndependantTimeDelta::Delta()) {
        m_music->Fade(Lerp(from, to, time / seconds));
        co_await NextFrame();
    }
    m_music->Fade(to);
}
