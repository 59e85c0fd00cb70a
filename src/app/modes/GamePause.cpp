#include "app/modes/GamePause.h"
#include "app/modes/GameState.h"
#include "common/events/EventDispatch.h"
#include "common/saves/PropertyStore.h"
#include "core/logging/QVOutput.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/track/pacing/TimeScaler.h"
#include "run/tutorial/TutorialSystem.h"
#include "services/adverts/FullScreenAdverts.h"
#include "shell/stacks/DialogStack.h"

void GamePause::Start(Ref<Component> gameState) {
    EventDispatch::RegisterInterest("OnTutorialCompletionFlowStarted", this,
                                    &GamePause::Event_OnTutorialCompletionFlowStarted);
    EventDispatch::RegisterInterest("OnDialogShown", this, &GamePause::Event_OnDialogShown);
    EventDispatch::RegisterInterest("OnDialogHidden", this, &GamePause::Event_OnDialogHidden);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &GamePause::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnZoltDeath", this, &GamePause::Event_OnZoltDeath);
    EventDispatch::RegisterInterest("OnZoltResurrection", this, &GamePause::Event_OnZoltResurrection);
    StartRoutine(*this, WatchFullScreenAdverts(gameState, Bind<&GamePause::OnAdvert>(this)));
}

void GamePause::Update() {
    if (AppModes::InGame() && AppModes::IsGameObscured()) AppModes::RequestMode(AppMode::PauseMenu);
    // Try again in every frame, because Pause does nothing if the run can't be paused at this moment.
    if (m_lacksFocus && !m_screenshotDebugEnabled) Pause();
}

bool GamePause::CanPause() const {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    return AppModes::InGame() && !GameState::IsChanging() && !GameState::HUDTransitioning() && !m_characterDefeated &&
           runner && runner->PastStartLine() && !TutorialProgress::IsTrackTutorialEnabled() &&
           !DialogStack::IsDialogShown();
}

void GamePause::Pause() const {
    if (!CanPause()) return;
    EventDispatch::GenerateEvent("OnCountDownReset");
    AppModes::RequestMode(AppMode::PauseMenu);
}

// Despite its name, does not end the pause. If the countdown at the end of a pause is running, starts it again from the
// beginning.
void GamePause::UnPause() const {
    if (AppModes::GetMode() == AppMode::PauseMenu) EventDispatch::GenerateEvent("OnCountDownReset");
}

void GamePause::OnFocus(bool gained) {
    QVOutput::Breadcrumb(fmt::format("OnApplicationFocus({})", gained));
    EventDispatch::GenerateEvent("OnApplicationFocus", gained);
    m_lacksFocus = !gained;
    if (m_screenshotDebugEnabled) return;
    if (gained) UnPause();
    else Pause();
}

void GamePause::OnPause(bool paused) const {
    if (paused && PropertyStore::IsSaveGameLoaded()) PropertyStore::SaveDelayed();
    QVOutput::Breadcrumb(fmt::format("OnApplicationPause({})", paused));
    if (!m_screenshotDebugEnabled) return;
    if (paused) Pause();
    else UnPause();
}

void GamePause::OnAdvert(bool showing) { Shared<AppModes::State>().isGameObscured = showing; }

void GamePause::ApplyTimeScale(AppMode mode) const {
    if (mode == AppMode::PauseMenu)
        // Don't stop the time after a death, because the next pages contain animations.
        TimeScaler::SetScale(m_characterDefeated ? 1 : 0);
    else if (mode == AppMode::Game && TutorialProgress::IsTrackTutorialEnabled())
        TimeScaler::SetScale(TutorialSystem::GetCurrentTimescaleForTutorial());
    else TimeScaler::SetScale(1);
}

void GamePause::ApplyDialogTimeScale(bool dialogShown) {
    if (AppModes::InGame() && !GameState::IsChanging()) TimeScaler::SetScale(dialogShown ? 0 : 1);
}
