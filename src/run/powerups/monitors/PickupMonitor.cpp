#include "run/powerups/monitors/PickupMonitor.h"
#include "common/audio/Audio.h"
#include "progress/powerups/PowerUpsInventory.h"

REGISTER_TYPE(PickupMonitor);

void PickupMonitor::OnStart() {
    m_chance = m_initialChance;
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &PickupMonitor::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnGameFinished", this, &PickupMonitor::Event_OnGameFinished);
    EventDispatch::RegisterInterest("ResetGameState", this, &PickupMonitor::Event_ResetGameState);
    EventDispatch::RegisterInterest("OnZoltDeath", this, &PickupMonitor::Event_OnZoltDeath);
    EventDispatch::RegisterInterest("OnSpringStart", this, &PickupMonitor::Event_OnSpringStart);
    EventDispatch::RegisterInterest("OnSpringEnd", this, &PickupMonitor::Event_OnSpringEnd);
}

void PickupMonitor::OnUpdate() {
    if (!m_running || IsPaused() || Clock::FrameTime() == 0) return;
    m_timer -= Clock::FrameTime();
    if (m_timer < 0) End();
    else KeepLoopPlaying();
}

void PickupMonitor::Activate() {
    if (!m_active) return;
    const Kind& kind = GetKind();
    m_running = true;
    m_timer = PowerUpsInventory::Duration(kind.type);
    m_chance = std::max(m_chance - m_chanceReductionOnCollect, m_minimumChance);
    for (const PlayerStats::StatNames stat : kind.stats) PlayerStats::IncreaseStat(stat, 1);

    Audio::PlayClip(m_pickupAudioClip, false, 1);
    KeepLoopPlaying();
    EventDispatch::GenerateEvent(kind.activated);
}

void PickupMonitor::End() {
    if (!std::exchange(m_running, false)) return;
    if (m_pickupLoopClip) Audio::Stop(m_pickupLoopClip);
    Audio::PlayClip(m_pickupEndClip, false, 1);
    EventDispatch::GenerateEvent(GetKind().deactivated);
}

// Starts the looped sound again if it has stopped, for example because a spring jump has stopped all sounds.
void PickupMonitor::KeepLoopPlaying() {
    if (m_pickupLoopClip && !Audio::IsPlaying(m_pickupLoopClip))
        Audio::PlayClip(m_pickupLoopClip, true, m_loopingVolume);
}

void PickupMonitor::Event_OnNewGameStarted() {
    End();
    m_active = true;
    m_inSpring = false; // the previous run may have ended during a spring jump
    m_chance = m_initialChance;
}

void PickupMonitor::Event_OnGameFinished() {
    m_active = false;
    End();
}
