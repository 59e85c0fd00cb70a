#pragma once
#include "services/platform/ServiceCalls.h"

// Simulates a crash reporting service. Nothing is sent: the calls are only added to the list ServiceCalls::Recorded().
namespace CrashReporter {

inline void SetDebugMode(bool on) { ServiceCalls::Record("CrashReporter.SetDebugMode", {{"on", fmt::to_string(on)}}); }
inline void Initialise(std::string_view id) { ServiceCalls::Record("CrashReporter.Initialise", {{"id", id}}); }
inline void EnableExceptionHandler() { ServiceCalls::Record("CrashReporter.EnableExceptionHandler"); }

}
