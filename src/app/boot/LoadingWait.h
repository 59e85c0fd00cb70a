#pragma once
#include "core/Engine.h"

// Waits like Until. After ten seconds the log names what is missing: as an error, or as a warning where the player or a
// host may take his time.
//   co_await LoadingWait("the language", &Language::LanguageLoaded);
Routine LoadingWait(std::string subject, std::function<bool()> isThere, Severity severity = Severity::Error);

// Until each root of the LoadEvent has signed on; the log names those that have not.
Routine WaitForRoots();
