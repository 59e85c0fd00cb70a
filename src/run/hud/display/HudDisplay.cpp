#include "run/hud/display/HudDisplay.h"
#include "app/stacks/OverlaySystem.h"
#include "common/events/EventDispatch.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

REGISTER_TYPE(HudDisplay);

void HudDisplay::OnStart() {
    OverlayRoot::OnStart();
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnNewGameStarted", &HudDisplay::Event_OnNewGameStarted);
    listen("ResetGameState", &HudDisplay::Event_ResetGameState);
    listen("StartGameState", &HudDisplay::Event_StartGameState);
    listen("DisableGameState", &HudDisplay::HideHud);
    listen("OnZoltDeath", &HudDisplay::Event_OnZoltDeath);
}

void HudDisplay::HudVisible(bool visible) {
    if (visible) OverlaySystem::Instance().ShowOverlay(this);
    else OverlaySystem::Instance().HideOverlay(this);
    EventDispatch::GenerateEvent("OnHudVisible", visible);
}

Routine HudDisplay::OpenAtStartLine() {
    co_await Until([] { return GameState::InGame() && Zolt::Tracker() && Zolt::Tracker()->PastStartLine(); });
    m_pastStartLine = true;
    EventDispatch::GenerateEvent("PrepareHudNewGame");
    ShowHUD();
    EventDispatch::GenerateEvent("OnNewGameHudShown");
}

void HudDisplay::Event_OnNewGameStarted() { StartRoutine(OpenAtStartLine()); }

void HudDisplay::Event_ResetGameState(GameState::Mode) {
    StopRoutines();
    m_pastStartLine = false;
}

// A resume and a revive come this way too.
void HudDisplay::Event_StartGameState(GameState::Mode mode) {
    if (mode != GameState::Mode::Game) HideHud();
    else if (m_pastStartLine) ShowHUD();
}
