#include "run/powerups/monitors/VriskMonitor.h"
#include "common/events/EventDispatch.h"
#include "progress/stats/PlayerStats.h"
#include "progress/tutorial/TutorialProgress.h"

REGISTER_TYPE(VriskMonitor);

void VriskMonitor::OnStart() {
    RushMonitor::OnStart();
    EventDispatch::RegisterInterest("OnVriskStarted", this, &VriskMonitor::Event_OnVriskStarted);
    EventDispatch::RegisterInterest("OnVriskFinishingSoon", this, &VriskMonitor::Event_OnVriskFinishingSoon);
    EventDispatch::RegisterInterest("OnVriskFinished", this, &VriskMonitor::Event_OnVriskFinished);
    EventDispatch::RegisterInterest("OnZoltResurrection", this, &VriskMonitor::StartAfresh);
}

void VriskMonitor::OnUpdate() {
    if (!m_active) return;
    if (IsRunning()) {
        if (ShouldEnd(m_spent)) End();
    } else if (m_requested && !m_zoltIsDead && IsRunnerReady()) {
        Begin();
    }
}

void VriskMonitor::Begin() {
    m_requested = false;
    m_phase = Phase::Running;
    using enum PlayerStats::StatNames;
    for (const auto stat : {VriskUses_Total, VriskUses_Session, VriskUses_Run}) PlayerStats::IncreaseStat(stat, 1);
    PlayerStats::SetVriskMeterFilled(false);
}

void VriskMonitor::End() {
    if (!TutorialProgress::IsTrackTutorialEnabled()) ClearTrack();
    m_phase = Phase::Off;
}

// Starts a boost as soon as the runner is on a track. If the previous boost is still waiting for a safe place to end,
// the new boost continues it at once.
void VriskMonitor::Event_OnVriskStarted(float) {
    m_spent = false;
    if (IsRunning()) Begin();
    else m_requested = true;
}

void VriskMonitor::Event_OnVriskFinishingSoon() {
    if (IsRunning()) m_phase = Phase::NearlyFinished;
}

// Called when the time of a boost is up. The boost then ends as soon as no gap is near.
void VriskMonitor::Event_OnVriskFinished() {
    m_spent = true;
    m_requested = false;
}
