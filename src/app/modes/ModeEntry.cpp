#include "app/modes/ModeEntry.h"
#include "app/modes/GamePause.h"
#include "app/modes/GameState.h"
#include "common/events/EventDispatch.h"
#include "core/systems/ProcessManager.h"
#include "progress/liveevents/effects/EventEffectCompletedEventRewards.h"
#include "progress/rewards/DailyRewards.h"
#include "services/adverts/BannerVisibilityManager.h"
#include "services/server/Account.h"
#include "services/server/VriskServer.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

static BannerVisibilityManager& Banner() { return *ProcessManager::GetSystem<BannerVisibilityManager>(); }

void ModeEntry::StartMode(AppMode mode) {
    // AppMode::Game resumes a paused run, or starts a new run if there is none.
    const bool startsRun = mode == AppMode::Game && !AppModes::IsRacing();
    if (startsRun) m_modes.startTime = Clock::Time();
    if (mode == AppMode::PauseMenu) EventDispatch::GenerateEvent("OnGamePause");
    m_modes.next = mode;
    Enter(startsRun);
}

void ModeEntry::Enter(bool startsRun) {
    m_startsRun = startsRun;
    const bool wasPaused = m_modes.current == AppMode::PauseMenu;
    if (wasPaused && MenuStack::GetCurrentPageEnum() == MenuEnums::menu_count_down)
        EventDispatch::GenerateEvent("PauseGameState", false);
    if (m_modes.next == AppMode::PauseMenu) EventDispatch::GenerateEvent("PauseGameState", true);
    if (m_modes.next != AppMode::Menu) return Complete();

    if (wasPaused) {
        Banner().ApplySkipNextBannerShow();
        if (!Banner().TryShowBanner(false)) Banner().TryHideBanner();
    }
    m_isWaiting = true;
    EventEffectCompletedEventRewards::ProvideAllRewards(MenuEnums::none, Bind<&ModeEntry::Complete>(this));
}

void ModeEntry::Complete() {
    m_isWaiting = false;
    GameState::Instance()->ConditionalLog("From {} to {}", NameOf(m_modes.current), NameOf(m_modes.next));
    m_modes.current = m_modes.next;
    EventDispatch::GenerateEvent("StartGameState", AppMode(m_modes.current));
    m_pause.ApplyTimeScale(m_modes.current);
    if (DialogStack::IsDialogShown()) GamePause::ApplyDialogTimeScale(/*dialogShown=*/true);
    if (!m_startsRun) return;

    GameState::SetRacingState(true);
    EventDispatch::GenerateEvent("OnNewGameAboutToStart");
    Banner().TryHideBanner();
    EventDispatch::GenerateEvent("OnNewGameStarted");
    m_startsRun = false;
    m_modes.startTime = Clock::Time();
}

// Returns to the main menu after a run. The results page has already reset the track.
void ModeEntry::ReturnHome() {
    m_pause.ApplyTimeScale(AppMode::Menu);
    m_modes.next = m_modes.current = AppMode::Menu;
    EventDispatch::GenerateEvent("OnTransitionStarted");
    EventDispatch::GenerateEvent("DisableGameState");
    EventDispatch::GenerateEvent("OnTransitionFinished");
    StartRoutine(*this, OpenMainMenu());
}

Routine ModeEntry::OpenMainMenu() {
    VriskServer& server = *ProcessManager::GetSystem<VriskServer>();
    const Account& account = server.PlayerAccount();
    // During maintenance, the server can answer a login with neither an account nor a ban. Then log in again.
    const bool isPlayerKnown = account.IsBanned() || !account.Id().empty();
    if (server.ConnectionStatus() == VriskServer::ConnectStatus::Connected && isPlayerKnown)
        co_await server.SyncCloudSave();
    else StartRoutine(*this, server.Login());

    // Don't open the main menu if the mode has changed while the cloud save was synchronised.
    if (!AppModes::InMenu() || GameState::IsChanging()) co_return;
    if (DailyRewards::DailyRewardsComeFirst()) {
        MenuStack::MenuStackSafetyPush(MenuEnums::menu_main);
        MenuStack::MoveToPage(MenuEnums::menu_daily_rewards, false);
    } else {
        MenuStack::MoveToPage(MenuEnums::menu_main, true);
    }
}
