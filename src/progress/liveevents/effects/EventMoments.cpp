#include "progress/liveevents/effects/EventMoments.h"
#include "common/AppModes.h"
#include "common/time/TimeValidation.h"
#include "progress/liveevents/Event.h"
#include "shell/loading/LoadingScreenFlow.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

namespace ZoltVrisk::Server {

bool EventMoments::NoRunIsNear() {
    return AppModes::InMenu() && !AppModes::ResettingForGame() && !AppModes::PreparingGame();
}

bool EventMoments::MainMenuIsUp() {
    return NoRunIsNear() && !LoadingScreenFlow::IsLoadingScreenActive() &&
           MenuStack::GetCurrentPageEnum() == MenuEnums::menu_main && !MenuStack::IsTransitioning();
}

bool EventMoments::MainMenuIsFree() { return DialogStack::QueueSize() == 0 && MainMenuIsUp(); }

double EventMoments::HoursUntilStart(const Event& event) {
    return (event.StartUtc() - TimeValidation::GetCurrentTimeUtc()).TotalHours();
}

}
