#pragma once
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// Tells when an event may show something to the player, or change what the player sees.
namespace EventMoments {

// True in the menus, unless a run is about to start.
bool NoRunIsNear();
// True while the main menu is shown and no other page and no run is about to replace it.
bool MainMenuIsUp();
bool MainMenuIsFree(); // MainMenuIsUp, and no dialog is open or queued

double HoursUntilStart(const Event& event); // by the trusted clock; negative after the start

}

}
