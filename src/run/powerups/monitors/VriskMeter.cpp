#include "run/powerups/monitors/VriskMeter.h"
#include "common/events/EventDispatch.h"
#include "progress/characters/Carousel.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/stats/StatListener.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/wallets/RingStorage.h"
#include "run/bosses/BossPhases.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/powerups/monitors/HeadstartMonitor.h"
#include "run/powerups/monitors/VriskMonitor.h"
#include "run/track/templates/MunchorParameters.h"

REGISTER_TYPE(VriskMeter);

namespace {
// Fractions of the boost meter per second. autoFillRate is for the tutorial, where the meter fills automatically.
// gaugeRate is for the visible value, which rises smoothly.
constexpr float autoFillRate = 0.75f, gaugeRate = 1.5f;
}

void VriskMeter::OnCreate() {
    MonoSingleton::OnCreate();
    if (!IsInstance()) return;
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &VriskMeter::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnZoltDeath", this, &VriskMeter::Event_OnZoltDeath);
    EventDispatch::RegisterInterest("OnZoltResurrection", this, &VriskMeter::ClearRequest);
    EventDispatch::RegisterInterest("OnZoltRespawn", this, &VriskMeter::ClearRequest);
    EventDispatch::RegisterInterest("OnSpringStart", this, &VriskMeter::Event_OnSpringStart);
    EventDispatch::RegisterInterest("OnSpringEnd", this, &VriskMeter::Event_OnSpringEnd);
    EventDispatch::RegisterInterest("OnAutoFillEnabled", this, &VriskMeter::Event_OnAutoFillEnabled);
    EventDispatch::RegisterInterest("OnAutoFillDisabled", this, &VriskMeter::Event_OnAutoFillDisabled);
    EventDispatch::RegisterInterest("OnVriskAutoTrigger", this, &VriskMeter::Event_OnVriskAutoTrigger);
    EventDispatch::RegisterInterest("InstantVrisk", this, &VriskMeter::Event_InstantVrisk);
    EventDispatch::RegisterInterest("OnPowerpillCollected", this, &VriskMeter::Event_OnPowerpillCollected);
    EventDispatch::RegisterInterest("OnBossBattlePhaseStart", this, &VriskMeter::Event_OnBossBattlePhaseStart);
}

void VriskMeter::OnUpdate() {
    if (VriskMonitor::IsNull()) return;
    if (std::exchange(m_vriskRequest, false) && !m_vrisking) {
        TriggerVrisk(true);
        EventDispatch::GenerateEvent("AllowSnapfinInput", false);
    }
    UpdateRingCollection();
    if (m_vrisking && !m_springPaused) UpdateBurnDown();
    if (!m_vrisking) UpdateToTarget();
}

float VriskMeter::IncreasePerRingFor(int level) const {
    return std::size_t(level) < m_perRingPickUpValue.size() ? m_perRingPickUpValue[level] : 0;
}

bool VriskMeter::CanVriskMeterBeTriggered() const {
    const bool isDead = Zolt::Tracker() && Zolt::Tracker()->IsDead();
    return m_visibleValue >= 1 && !m_vrisking && !isDead && !m_springFlying && !HeadstartMonitor::IsHeadstarting() &&
           !BossBattleSystem::IsEnabled();
}

void VriskMeter::Trigger_VriskMeterSelected() {
    if (CanVriskMeterBeTriggered()) m_vriskRequest = true;
}

void VriskMeter::TriggerVrisk(bool allowed) {
    EventDispatch::GenerateEvent("OnVriskMeterTriggered", allowed);
    if (allowed) StartVrisk();
}

void VriskMeter::StartVrisk() {
    const float seconds = TutorialProgress::IsTutorialEnabled()
                              ? PowerUpsInventory::LongestDuration(PowerUpType::VriskLength)
                              : PowerUpsInventory::Duration(PowerUpType::VriskLength);
    m_burnDownRate = 1 / std::max(seconds, 0.001f);
    m_destinationTargetValue = 0;
    m_nearlyFinished = false;
    EventDispatch::GenerateEvent("OnVriskStarted", m_visibleValue);
    StatListener::InvokeStat(StatListener::StatType::Vrisk);
    m_vrisking = true;
}

void VriskMeter::UpdateRingCollection() {
    const int held = RingStorage::HeldRings();
    // Update m_previousRingCount during a boost too, so that rings collected in the boost don't fill the meter
    // afterwards.
    const int gained = held - std::exchange(m_previousRingCount, held);
    if (RushMonitor::IsRushing()) return;

    if (m_autoFill && held > 0) IncreaseVriskValue(Clock::FrameTime() * autoFillRate);
    else if (!m_autoFill && gained > 0) AddRings(gained);
    else if (m_autoFillByTime) IncreaseVriskValue(Clock::FrameTime());
}

void VriskMeter::AddRings(int count) {
    const int level = PowerUpsInventory::GetPowerUpLevel(PowerUpType::VriskLength, Carousel::FrontCharacterID());
    const float perRing = IncreasePerRingFor(level);
    if (perRing <= 0) return;
    m_incrementedRings += std::min(count, CeilToInt((1 - m_visibleValue) / perRing));
    IncreaseVriskValue(perRing * count);
}

void VriskMeter::UpdateToTarget() {
    m_visibleValue = std::min(m_visibleValue + Clock::FrameTime() * gaugeRate, m_destinationTargetValue);
    if (m_visibleValue < 1 || m_filledEventFired) return;
    m_filledEventFired = true;
    EventDispatch::GenerateEvent("OnVriskMeterFilled");
}

void VriskMeter::UpdateBurnDown() {
    m_visibleValue -= m_burnDownRate * Clock::FrameTime();
    if (m_visibleValue < m_warnPercentage && !m_nearlyFinished) {
        m_nearlyFinished = true;
        EventDispatch::GenerateEvent("OnVriskFinishingSoon");
    }
    if (m_visibleValue >= 0) return;

    m_visibleValue = 0;
    EventDispatch::GenerateEvent("OnVriskMeterEmpty");
    EventDispatch::GenerateEvent("OnVriskFinished");
    m_vrisking = m_nearlyFinished = m_filledEventFired = false;
}

void VriskMeter::Event_OnNewGameStarted() {
    m_visibleValue = m_destinationTargetValue = 0;
    m_previousRingCount = 0;
    m_autoFill = m_filledEventFired = false;
    m_vriskRequest = m_vrisking = m_nearlyFinished = m_springFlying = m_springPaused = false;
}

void VriskMeter::Event_OnSpringStart(SpringTV::Type type) {
    m_springFlying = true;
    m_springPaused = type != SpringTV::Type::Boss && !m_nearlyFinished;
}

void VriskMeter::Event_OnSpringEnd() {
    m_incrementedRings = 0;
    m_springFlying = m_springPaused = false;
}

void VriskMeter::Event_InstantVrisk() {
    m_visibleValue = 1;
    Trigger_VriskMeterSelected();
}

void VriskMeter::Event_OnPowerpillCollected() {
    if (m_vrisking) return;
    const float fill = MunchorParameters::GetVriskFillAmount();
    m_visibleValue = std::min(m_visibleValue + fill, 1.0f);
    IncreaseVriskValue(fill);
}

// When a boss arrives, shortens a boost that is nearly over.
void VriskMeter::Event_OnBossBattlePhaseStart(int phase) {
    if (!IsBossPhase(phase, BossPhaseType::Arrive) || !m_vrisking) return;
    if (m_visibleValue > m_warnPercentage && m_visibleValue < 2 * m_warnPercentage) m_visibleValue = m_warnPercentage;
}
