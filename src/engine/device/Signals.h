#pragma once

// What reaches the whole process from the operating system and the runtime.
namespace engine::Signals {

// From here on, interrupt and terminate ask for quitting, and an exception that nobody catches is logged before the
// program aborts. A second signal ends the program at once.
void Install();
bool QuitAsked();

}
