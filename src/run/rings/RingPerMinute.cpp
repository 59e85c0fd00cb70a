#include "run/rings/RingPerMinute.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "progress/wallets/RingStorage.h"

REGISTER_TYPE(RingPerMinute);

void RingPerMinute::OnStart() {
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &RingPerMinute::Event_OnNewGameStarted);
}

void RingPerMinute::OnUpdate() {
    if (!AppModes::InGame() || Clock::FrameTime() == 0) return;
    m_currentRunningTime += Clock::FrameTime();
    Shared<Figure>().current = (RingStorage::RunBankedRings() + RingStorage::HeldRings()) * 60 / m_currentRunningTime;
}
