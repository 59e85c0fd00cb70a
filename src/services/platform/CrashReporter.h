#pragma once
#include "services/platform/ServiceCalls.h"

// The service to which crashes would go. Its set-up is only recorded; the reports themselves reach the log through
// QVCore and its LogListener.
namespace CrashReporter {

inline void SetDebugMode(bool on) { ServiceCalls::Record("CrashReporter.SetDebugMode", {{"on", fmt::to_string(on)}}); }
inline void Initialise(std::string_view id) { ServiceCalls::Record("CrashReporter.Initialise", {{"id", id}}); }
inline void EnableExceptionHandler() { ServiceCalls::Record("CrashReporter.EnableExceptionHandler"); }

}
