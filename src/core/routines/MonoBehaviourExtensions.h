#pragma once
#include "core/Engine.h"

namespace Quovell::MonoBehaviourExtensions {

// Stops the routine, whoever its host is, and clears the handle.
inline void SafeStopCoroutine(Ref<Running>& handle) { StopRoutine(std::exchange(handle, nullptr)); }

// Acts after the two frames that a screen needs to lay itself out.
Routine WaitForUI(std::function<void()> action);

}

using Quovell::MonoBehaviourExtensions::SafeStopCoroutine;
