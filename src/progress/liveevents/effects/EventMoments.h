#pragma once
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// When an event may speak up, or change what the player sees.
namespace EventMoments {

// In the menus, with no run about to start.
bool NoRunIsNear();
// The main menu is up, and neither a loading screen, a change of page nor a run is on its way.
bool MainMenuIsUp();
bool MainMenuIsFree(); // and no dialog shows

double HoursUntilStart(const Event& event); // by the trusted clock, whatever its status

}

}
