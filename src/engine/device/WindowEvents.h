#pragma once

namespace engine {

// Passes the window's new events on to Input, the World and the Device. Also tells the window whether the game wants
// typed text, and whether the screen may sleep.
void PassOnWindowEvents();

}
