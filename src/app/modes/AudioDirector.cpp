#include "app/modes/AudioDirector.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "run/bosses/QZAudioMessage.h"
#include "services/adverts/FullScreenAdverts.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(AudioDirector);

namespace {

// Stops all sounds, except on the game-over page, where the last sounds of the run may finish.
void StopAllUnlessGameOver() {
    if (MenuStack::GetCurrentPageEnum() != MenuEnums::menu_game_over) Audio::StopAll();
}

void OnAdvert(bool showing) { Audio::SetAudioEnabled(!showing); }

}

void AudioDirector::OnStart() {
    EventDispatch::RegisterInterest("ResetGameState", this, &AudioDirector::Event_ResetGameState);
    EventDispatch::RegisterInterest("StartGameState", this, &AudioDirector::Event_StartGameState);
    Audio::OnPlayed().Add(&QZAudioMessage::ShowMessage);
    StartRoutine(WatchFullScreenAdverts(this, &OnAdvert));
}

void AudioDirector::Event_ResetGameState(AppMode) {
    StopAllUnlessGameOver();
    if (!std::exchange(m_audioInitialised, true)) Audio::UpdateMenuAudio();
}

void AudioDirector::Event_StartGameState(AppMode mode) {
    switch (mode) {
    case AppMode::PauseMenu: return Audio::PauseAll();
    case AppMode::Game: return Audio::UnpauseAll();
    case AppMode::Menu: return StopAllUnlessGameOver();
    case AppMode::Undefined: return;
    }
}
