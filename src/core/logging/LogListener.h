#pragma once

// Stands where a crash-reporting service would: it writes the errors, exceptions, breadcrumbs and keys that a QVCore
// reports into the engine's log.
namespace Quovell::LogListener {

// To every core that is made from now on. It is done when the program starts; a second call changes nothing.
void Attach();

}
