#pragma once
#include <string_view>

// What reaches the whole process from the operating system and the runtime.
namespace engine::Signals {

// From here on, interrupt and terminate ask for quitting, and an exception that nobody catches is logged before the
// program aborts. A second signal ends the program at once. A file that grows beyond the user's limit fails like one on
// a full disk.
void Install();
bool QuitAsked();
// From here on, even the first signal ends the program at once. For when no main loop checks QuitAsked any more.
void EndAtOnce();

// If the program crashes, this line is added to the file, provided that there is one.
inline constexpr std::string_view crashLine = "crashed";
void NoteCrashIn(std::string_view file);

}
