#pragma once

// What reaches the whole process from the operating system and the runtime.
namespace engine::Signals {

// From here on, interrupt and terminate ask for quitting, and an exception that nobody catches is logged before the
// program aborts. A second signal ends the program at once. A file that grows beyond the user's limit fails like one on
// a full disk.
void Install();
bool QuitAsked();

}
