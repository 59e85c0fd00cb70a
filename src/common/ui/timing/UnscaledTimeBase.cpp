#include "common/ui/timing/UnscaledTimeBase.h"

#include "app/modes/GameState.h"

REGISTER_TYPE(UnscaledTimeBase);

void UnscaledTimeBase::OnUpdate() {
    if (m_pauseWhenGameIsPaused && GameState::GetMode() == GameState::Mode::PauseMenu) return;
    UnscaledUpdate(Clock::UnscaledFrameTime());
}
