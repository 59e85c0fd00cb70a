#pragma once

namespace engine {

// Empties the queue of an open window: touches, mouse and keys go to `Input`, notices to the world and the device.
// The window learns in turn whether the game wants typed text, and whether the screen may sleep.
void PassOnWindowEvents();

}
