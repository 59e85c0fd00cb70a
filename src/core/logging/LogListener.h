#pragma once

// Takes the place of a crash-reporting service: receives errors, exceptions, breadcrumbs and custom keys from the
// QVCore, and writes them to the engine's log. The game's distribution build has no such listener.
namespace Quovell::LogListener {

// Logs the errors, exceptions and breadcrumbs of every QVCore that is created from now on. Calling the function again
// has no effect.
void Attach();

}
