#pragma once

// Handles signals of the operating system and uncaught exceptions.
namespace engine::Signals {

// After this, the first SIGINT, SIGTERM or SIGHUP makes QuitAsked() true, and a second signal of the same kind ends the
// program at once.
void Install();
bool QuitAsked();
// From now on, Ctrl+C ends the program at once. Call EndAtOnce() when no main loop runs that could react to Ctrl+C.
void EndAtOnce();

}
