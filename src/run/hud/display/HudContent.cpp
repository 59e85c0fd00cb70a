#include "run/hud/display/HudContent.h"
#include "common/events/EventDispatch.h"
#include "run/effects/ParticlePlayer.h"
#include "run/powerups/monitors/VriskMeter.h"
#include "run/score/ScoreTracker.h"

REGISTER_TYPE(HudContent);

void HudContent::OnStart() {
    EventDispatch::GenerateEvent("OnHudContentLoaded", *this);
    StartRoutine(WaitForServices());
}

Routine HudContent::WaitForServices() {
    co_await Until([] { return ScoreTracker::NotNull() && VriskMeter::NotNull() && ParticlePlayer::NotNull(); });
    m_hudInitialized = true;
}
