#include "run/hud/display/HudTopBarOverlay.h"
#include "app/modes/GameState.h"
#include "app/stacks/OverlaySystem.h"
#include "common/events/EventDispatch.h"

REGISTER_TYPE(HudTopBarOverlay);

void HudTopBarOverlay::OnStart() {
    OverlayRoot::OnStart();
    EventDispatch::RegisterInterest("PrepareHudNewGame", this, &HudTopBarOverlay::Event_PrepareHudNewGame);
    EventDispatch::RegisterInterest("OnHudVisible", this, &HudTopBarOverlay::Event_OnHudVisible);
    for (const EventName end : {EventName("OnGameFinished"), EventName("RunCancelled"), EventName("DisableGameState")})
        EventDispatch::RegisterInterest(end, this, &HudTopBarOverlay::Close);
}

void HudTopBarOverlay::Event_PrepareHudNewGame() { OverlaySystem::Instance().ShowOverlay(this); }

// Unlike the back key, the button also works while a spring waits for its new track.
void HudTopBarOverlay::Action_PauseGame() {
    if (GameState::InGame()) GameState::RequestMode(GameState::Mode::PauseMenu);
}
