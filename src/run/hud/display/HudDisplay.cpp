#include "run/hud/display/HudDisplay.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "run/bosses/BossPhases.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "shell/stacks/OverlaySystem.h"

REGISTER_TYPE(HudDisplay);

void HudDisplay::OnStart() {
    OverlayRoot::OnStart();
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnNewGameStarted", &HudDisplay::Event_OnNewGameStarted);
    listen("ResetGameState", &HudDisplay::Event_ResetGameState);
    listen("StartGameState", &HudDisplay::Event_StartGameState);
    listen("DisableGameState", &HudDisplay::HideHud);
    listen("OnTutorialCompletionFlowStarted", &HudDisplay::HideHud);
    listen("OnZoltDeath", &HudDisplay::Event_OnZoltDeath);
    listen("OnZoltResurrection", &HudDisplay::ShowHUD);
    listen("OnBossBattlePhaseStart", &HudDisplay::Event_OnBossBattlePhaseStart);
    listen("OnBossBattleIntroStart", &HudDisplay::MakeWayForBoss);
    listen("OnBossBattleOutroStart", &HudDisplay::MakeWayForBoss);
    listen("OnBossBattleOutroEnd", &HudDisplay::ReturnFromBoss);
    listen("OnAttackTheBossHintPrompt", &HudDisplay::ReturnFromBoss);
    listen("OnAttackTheBossFailPrompt", &HudDisplay::ReturnFromBoss);
}

void HudDisplay::ShowHUD() {
    if (!DisplayHud()) return;
    HudVisible(true);
    EventDispatch::GenerateEvent("UpdateTrackMultiplier");
}

void HudDisplay::HudVisible(bool visible) {
    if (visible) OverlaySystem::Instance().ShowOverlay(this);
    else OverlaySystem::Instance().HideOverlay(this);
    if (visible && std::exchange(m_isNewGame, false)) EventDispatch::GenerateEvent("PrepareHudNewGame");
    EventDispatch::GenerateEvent("OnHudVisible", visible);
}

Routine HudDisplay::OpenAtStartLine() {
    co_await Until([] { return AppModes::InGame() && Zolt::Tracker() && Zolt::Tracker()->PastStartLine(); });
    m_HUDstate = State::InRun;
    ShowHUD();
    EventDispatch::GenerateEvent("OnNewGameHudShown");
}

void HudDisplay::Trigger_HeadStartActivated() { EventDispatch::GenerateEvent("HeadStartActivated", /*super=*/false); }

void HudDisplay::Trigger_SuperHeadStartActivated() {
    EventDispatch::GenerateEvent("HeadStartActivated", /*super=*/true);
}

void HudDisplay::Event_OnNewGameStarted() {
    m_isNewGame = true;
    StartRoutine(OpenAtStartLine());
}

void HudDisplay::Event_ResetGameState(AppMode) {
    StopRoutines();
    m_HUDstate = State::RequireCountDown;
}

// Hides the HUD outside runs, and shows the HUD again when a run continues after a pause or revive.
void HudDisplay::Event_StartGameState(AppMode mode) {
    if (mode != AppMode::Game) HideHud();
    else if (m_HUDstate == State::InRun) ShowHUD();
}

void HudDisplay::MakeWayForBoss() {
    if (m_HUDstate == State::InRun) m_HUDstate = State::MakingWayForBoss;
    HideHud();
}

void HudDisplay::ReturnFromBoss() {
    if (m_HUDstate == State::RequireCountDown) return;
    m_HUDstate = State::InRun;
    if (AppModes::InGame()) ShowHUD();
}

void HudDisplay::Event_OnBossBattlePhaseStart(int phase) {
    if (IsBossPhase(phase, BossPhaseType::Intro)) MakeWayForBoss();
    if (IsBossPhase(phase, BossPhaseType::Attack1, BossPhaseType::Finish)) ReturnFromBoss();
}
