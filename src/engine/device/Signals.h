#pragma once
#include <string_view>

// Handles signals of the operating system and uncaught exceptions.
namespace engine::Signals {

// Installs handlers for signals and uncaught exceptions. The first SIGINT, SIGTERM or SIGHUP then makes QuitAsked()
// true, and a second signal of the same kind ends the program at once.
void Install();
bool QuitAsked();
// From now on, Ctrl+C ends the program at once. Call EndAtOnce() when no main loop runs that could react to Ctrl+C.
void EndAtOnce();

// The line that a crash adds to the file given to NoteCrashIn.
inline constexpr std::string_view crashLine = "crashed";
// If the program crashes, crashLine is added to this file. The file must exist.
void NoteCrashIn(std::string_view file);

}
