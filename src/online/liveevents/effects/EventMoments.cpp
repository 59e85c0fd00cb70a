/*
 * Tells whether the game is at a quiet point in the menus, and how far off an event's start is.
 * The three checks build on one another: no run near, then the main menu settled on screen, then
 * no dialog queued.
 */
#include "online/liveevents/effects/EventMoments.h"
#include "app/loading/LoadingScreenFlow.h"
#include "app/stacks/DialogStack.h"
#include "app/stacks/MenuStack.h"
#include "app/triggers/MenuTriggers.h"
#include "common/time/TimeValidation.h"
#include "online/liveevents/Event.h"

namespace ZoltVrisk::Server {

bool EventMoments::NoRunIsNear() {
    return GameState::InMenu() && !GameState::ResettingForGame() &&
           !(MenuTriggers::NotNull() && MenuTriggers::Instance()->PreparingGame());
}

bool EventMoments::MainMenuIsUp() {
    return NoRunIsNear() && !LoadingScreenFlow::IsLoadingScreenActive() &&
           MenuStack::GetCurrentPageEnum() == MenuEnums::menu_main && !MenuStack::IsTransitioning();
}

bool EventMoments::MainMenuIsFree() { return DialogStack::QueueSize() == 0 && MainMenuIsUp(); }

// Falls below zero once the event has started; 90 minutes before the start it is 1.5.
double EventMoments::HoursUntilStart(const Event& event) {
    return (event.StartUtc() - TimeValidation::GetCurrentTimeUtc()).TotalHours();
}

}
