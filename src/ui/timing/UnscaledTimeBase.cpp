/*
 * Drives UnscaledUpdate with the unscaled frame time, optionally skipping frames under the pause
 * menu.
 */
#include "ui/timing/UnscaledTimeBase.h"

#include "app/flow/GameState.h"

REGISTER_TYPE(UnscaledTimeBase);

void UnscaledTimeBase::OnUpdate() {
    if (m_pauseWhenGameIsPaused && GameState::GetMode() == GameState::Mode::PauseMenu) return;
    UnscaledUpdate(Clock::UnscaledFrameTime());
}
