/*
 * Leads from the end of a game to the home screen: once the page is shown, a routine waits for the
 * running transition and the track reset, and then switches the game state.
 */
#include "frontend/MenuMainMenuInterstitial.h"
#include "app/EventDispatch.h"
#include "app/flow/GameState.h"
#include "frontend/ZoneTransitionOverlay.h"
#include "ui/triggers/MenuTriggers.h"

REGISTER_TYPE(MenuMainMenuInterstitial);

void MenuMainMenuInterstitial::ShowComplete() {
    MenuRoot::ShowComplete();
    StartRoutine(GoHome());
}

Routine MenuMainMenuInterstitial::GoHome() {
    co_await NextFrame(); // the move that brought this page is still under way
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    co_await Until([] { return !MenuTriggers::Instance()->TrackResetInProgress(); });
    EventDispatch::GenerateEvent("OnGameOverMainMenuTransitionStart");
    GameState::GameOverScreenToHome();
    EventDispatch::GenerateEvent("GameOverFlowEnd");
    // Comes last, so that the overlay goes only after the switch.
    ZoneTransitionOverlay::TransitionOut();
}
