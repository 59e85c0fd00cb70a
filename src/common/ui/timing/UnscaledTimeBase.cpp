#include "common/ui/timing/UnscaledTimeBase.h"
#include "common/AppMode.h"

REGISTER_TYPE(UnscaledTimeBase);

void UnscaledTimeBase::OnUpdate() {
    if (m_pauseWhenGameIsPaused && AppModes::Current() == AppMode::PauseMenu) return;
    UnscaledUpdate(Clock::UnscaledFrameTime());
}
