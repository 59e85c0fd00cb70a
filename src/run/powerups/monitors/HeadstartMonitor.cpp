#include "run/powerups/monitors/HeadstartMonitor.h"
#include "common/events/EventDispatch.h"
#include "progress/characters/Carousel.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/stats/PlayerStats.h"
#include "services/analytics/GameAnalyticsCollector.h"

REGISTER_TYPE(HeadstartMonitor);

namespace {

using enum PlayerStats::StatNames;

struct Item {
    PowerUpType type;
    const char* reason;
    std::array<PlayerStats::StatNames, 3> stats;
};
constexpr Item headStart{
    PowerUpType::HeadStart, "HeadStartUsed", {HeadstartsUsed_Total, HeadstartsUsed_Session, HeadstartsUsed_Run}};
constexpr Item superHeadStart{PowerUpType::SuperHeadStart,
                              "SuperHeadStartUsed",
                              {SuperHeadstartsUsed_Total, SuperHeadstartsUsed_Session, SuperHeadstartsUsed_Run}};

void UseUp(const Item& item) {
    PowerUpsInventory::ModifyPowerUpCount(item.type, Carousel::FrontCharacterID(), -1, item.reason, {}, false);
    for (const auto stat : item.stats) PlayerStats::IncreaseStat(stat, 1);
    for (const auto stat : {PowerupsUsed_Total, PowerupsUsed_Session, PowerupsUsed_Run})
        PlayerStats::IncreaseStat(stat, 1);
}

}

void HeadstartMonitor::OnStart() {
    RushMonitor::OnStart();
    EventDispatch::RegisterInterest("HeadStartActivated", this, &HeadstartMonitor::Event_HeadStartActivated);
    EventDispatch::RegisterInterest("ReviveHeadStartActivated", this,
                                    &HeadstartMonitor::Event_ReviveHeadStartActivated);
}

void HeadstartMonitor::OnUpdate() {
    if (!m_active) return;
    if (IsRunning()) CountDown();
    else if (m_request != Request::None) AnswerRequest();
}

void HeadstartMonitor::ClearRequests() {
    m_request = Request::None;
    m_superHeadstart = false;
    m_usedName = {};
}

void HeadstartMonitor::Event_HeadStartActivated(bool super) {
    Ask(super ? Request::Super : Request::Normal);
    m_usedName = NameOf(super ? PowerUpType::SuperHeadStart : PowerUpType::HeadStart);
    GameAnalyticsCollector::RunHeadStartEvent();
}

void HeadstartMonitor::Ask(Request request) {
    if (!IsRunning()) m_request = request;
}

void HeadstartMonitor::AnswerRequest() {
    if (m_request == Request::Revive) {
        m_zoltIsDead = false;
        return Begin(m_reviveHeadStartDuration);
    }
    if (m_zoltIsDead || !IsRunnerReady()) return;
    const bool super = m_request == Request::Super;
    UseUp(super ? superHeadStart : headStart);
    Begin(super ? m_superHeadStartDuration : PowerUpsInventory::Duration(PowerUpType::HeadStart));
}

void HeadstartMonitor::Begin(float seconds) {
    m_superHeadstart = std::exchange(m_request, Request::None) == Request::Super;
    m_timer = seconds;
    m_phase = Phase::Running;
}

void HeadstartMonitor::CountDown() {
    m_timer -= Clock::FrameTime();
    if (m_timer < m_nearlyFinishedDuration) m_phase = Phase::NearlyFinished;
    if (!ShouldEnd(m_timer < 0)) return;
    m_phase = Phase::Off;
    EventDispatch::GenerateEvent("HeadStartFinished");
    ClearTrack();
}
