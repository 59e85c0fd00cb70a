#include "run/powerups/monitors/RushMonitor.h"
#include "common/events/EventDispatch.h"
#include "run/player/Respawn.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/powerups/monitors/HeadstartMonitor.h"
#include "run/powerups/monitors/VriskMonitor.h"

REGISTER_TYPE(RushMonitor);

bool RushMonitor::IsRushing() { return VriskMonitor::IsVrisking() || HeadstartMonitor::IsHeadstarting(); }

void RushMonitor::OnStart() {
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &RushMonitor::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnGameFinished", this, &RushMonitor::Event_OnGameFinished);
    EventDispatch::RegisterInterest("ResetGameState", this, &RushMonitor::Event_ResetGameState);
    EventDispatch::RegisterInterest("OnZoltDeath", this, &RushMonitor::Event_OnZoltDeath);
    EventDispatch::RegisterInterest("OnSpringStart", this, &RushMonitor::Event_OnSpringStart);
    EventDispatch::RegisterInterest("OnSpringEnd", this, &RushMonitor::Event_OnSpringEnd);
}

bool RushMonitor::ShouldEnd(bool spent) const {
    if (m_zoltIsDead) return true;
    if (!spent || !m_exitPermitted) return false;
    return m_inSpring || !Zolt::Tracker() || Zolt::Tracker()->GetDistanceToNextGap() >= m_gapSafeDistance;
}

bool RushMonitor::IsRunnerReady() { return Zolt::Tracker() && Zolt::Tracker()->IsReadyForVrisk(); }

void RushMonitor::ClearTrack() {
    if (const Ref<ZoltSplineTracker> runner = Zolt::Tracker()) RespawnInPlace(*runner, false, true);
}

void RushMonitor::StartAfresh() {
    m_phase = Phase::Off;
    m_active = true;
    m_zoltIsDead = false;
    ClearRequests();
}

void RushMonitor::Event_OnNewGameStarted() {
    StartAfresh();
    m_inSpring = false;
}

void RushMonitor::Event_OnGameFinished() {
    m_phase = Phase::Off;
    m_active = false;
    ClearRequests();
}
