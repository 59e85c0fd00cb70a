/*
 * Provides a routine that calls an action after waiting for two frames.
 */
#include "core/routines/MonoBehaviourExtensions.h"
#include "core/routines/CoroutineUtils.h"

Routine Quovell::MonoBehaviourExtensions::WaitForUI(std::function<void()> action) {
    return CoroutineUtils::WaitNumberOfFramesCoroutine(std::move(action), 2);
}
