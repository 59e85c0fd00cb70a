#include "run/rings/RingPerMinute.h"
#include "app/modes/GameState.h"
#include "common/events/EventDispatch.h"
#include "progress/wallets/RingStorage.h"

REGISTER_TYPE(RingPerMinute);

void RingPerMinute::OnStart() {
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &RingPerMinute::Event_OnNewGameStarted);
}

void RingPerMinute::OnUpdate() {
    if (!GameState::InGame() || Clock::FrameTime() == 0) return;
    m_currentRunningTime += Clock::FrameTime();
    Shared<Figure>().current = (RingStorage::RunBankedRings() + RingStorage::HeldRings()) * 60 / m_currentRunningTime;
}
