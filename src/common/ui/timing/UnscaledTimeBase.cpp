/*
 * Gives UnscaledUpdate the unscaled frame time, except in AppMode::PauseMenu if
 * m_pauseWhenGameIsPaused is set.
 */
#include "common/ui/timing/UnscaledTimeBase.h"
#include "common/AppModes.h"

REGISTER_TYPE(UnscaledTimeBase);

void UnscaledTimeBase::OnUpdate() {
    if (m_pauseWhenGameIsPaused && AppModes::GetMode() == AppMode::PauseMenu) return;
    UnscaledUpdate(Clock::UnscaledFrameTime());
}
