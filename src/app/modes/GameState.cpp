#include "app/modes/GameState.h"
#include "app/modes/GameOverState.h"
#include "common/Quitting.h"
#include "common/events/EventDispatch.h"
#include "common/saves/PropertyStore.h"
#include "core/logging/QVOutput.h"
#include "engine/graphics/renderers/Painter.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "shell/stacks/BackButtonHandler.h"

REGISTER_TYPE(GameState);

static const LogCategory<GameState> logCategory;

GameState::GameState() = default;
GameState::~GameState() = default;

void GameState::OnStart() {
    BackButtonHandler::Instance().RegisterOnBackButton(&GameState::Pause);
    Quitting::RegisterForApplicationQuit(Bind<&GameState::ApplicationQuit>(this));

    s_instance = this;
    m_modes = {.keeper = this, .current = AppMode::Menu, .next = AppMode::Menu, .startTime = Clock::Time()};
    m_pause.Start(this);
    StartRoutine(m_boot.Run(Bind<&GameState::OnSaveLoaded>(this)));
}

void GameState::OnSaveLoaded() { m_gameOverState = std::make_unique<GameOverState>(m_costToContinue); }

void GameState::OnUpdate() {
    m_pause.Update();
    // Copies textures for the next pages to the graphics card. But not while a pause stops the time: the run goes on
    // soon, and a device with little memory has freed the menus' textures during the run.
    if (!AppModes::InGame() && Clock::Scale() > 0) Shared<Painter>().CopyAhead();
}

void GameState::OnDestroy() { m_modes.next = m_modes.current = AppMode::Undefined; }

// If the window is closed during a run, ends the run and saves the game. The run only counts if the runner is dead.
// Otherwise it is cancelled, as with "Quit" on the pause page.
void GameState::ApplicationQuit() {
    if (AppModes::IsRacing()) {
        if (Zolt::Tracker() && Zolt::Tracker()->IsDead()) EventDispatch::GenerateEvent("OnGameFinished");
        else EventDispatch::GenerateEvent("RunCancelled");
        PropertyStore::SaveImmediate();
    }
    BackButtonHandler::Instance().UnregisterOnBackButton(&GameState::Pause);
}

bool GameState::IsChanging() {
    const GameState& self = *s_instance;
    return self.m_reset.IsUnderWay() || self.m_entry.IsWaiting() ||
           (self.m_gameOverState && self.m_gameOverState->IsEndingRun());
}

void GameState::RequestReset(AppMode mode, bool exitingRace) {
    if (IsChanging()) return;
    if (exitingRace) SetRacingState(false);
    m_reset.Start(mode);
}

void GameState::RequestMode(AppMode mode, bool exitingRace) {
    if (IsChanging() || (mode == AppMode::PauseMenu && !AppModes::IsRacing())) return;
    if (exitingRace) SetRacingState(false);
    m_entry.StartMode(mode);
}

void GameState::RequestGameOver(bool allowRespawn) {
    if (!IsChanging() && AppModes::IsRacing()) m_gameOverState->TriggerGameOver(allowRespawn);
}

void GameState::GameOverReset(AppMode mode) {
    const bool isAfterRun = AppModes::GetMode() == AppMode::PauseMenu && !AppModes::IsRacing();
    if (!IsChanging() && isAfterRun) m_reset.GameOverReset(mode);
}

void GameState::ReturnHome() {
    if (IsChanging()) return;
    if (AppModes::IsRacing()) SetRacingState(false);
    m_entry.ReturnHome();
}

void GameState::SetRacingState(bool isRacing) {
    if (AppModes::IsRacing() == isRacing)
        return QVOutput::LogError(
            "GameState: SetRacingState called when racing state is already set to the given state!");
    Shared<AppModes::State>().raceID = isRacing ? NewGuid() : "";
    EventDispatch::GenerateEvent("OnRacingStateChanged", isRacing);
}

void GameState::Pause() {
    if (s_instance) s_instance->m_pause.Pause();
}

void GameState::UnPause() {
    if (s_instance) s_instance->m_pause.UnPause();
}

void GameState::OnFocus(bool gained) { m_pause.OnFocus(gained); }
void GameState::OnPause(bool paused) { m_pause.OnPause(paused); }
