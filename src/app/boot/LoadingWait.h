#pragma once
#include "core/Engine.h"

// Waits until `isThere` returns true. If this takes longer than ten seconds, logs that `subject` is missing, and goes
// on waiting. Example:
//   co_await LoadingWait("the language", &Language::LanguageLoaded);
Routine LoadingWait(std::string subject, std::function<bool()> isThere, Severity severity = Severity::Error);

// Waits until every expected class has called LoadEvent::RegisterRoot. After ten seconds, logs the names of the missing
// classes.
Routine WaitForRoots();
