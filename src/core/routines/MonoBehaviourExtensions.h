#pragma once
#include "core/Engine.h"

namespace Quovell::MonoBehaviourExtensions {

// Stops the routine, whichever component runs it, and sets the handle to null.
inline void SafeStopCoroutine(Ref<Running>& handle) { StopRoutine(std::exchange(handle, nullptr)); }

// Calls the action after two frames. By then, the layout of a new page is complete.
Routine WaitForUI(std::function<void()> action);

}

using Quovell::MonoBehaviourExtensions::SafeStopCoroutine;
