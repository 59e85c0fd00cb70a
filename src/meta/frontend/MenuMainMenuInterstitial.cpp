#include "meta/frontend/MenuMainMenuInterstitial.h"
#include "app/modes/GameState.h"
#include "app/triggers/MenuTriggers.h"
#include "common/events/EventDispatch.h"
#include "meta/frontend/ZoneTransitionOverlay.h"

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
    ZoneTransitionOverlay::TransitionOut();
}
