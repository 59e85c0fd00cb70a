#include "run/hud/display/HudContentKanvu.h"
#include "app/stacks/OverlaySystem.h"
#include "common/events/EventDispatch.h"
#include "run/effects/RewardParticleSystem.h"

REGISTER_TYPE(HudContentKanvu);

void HudContentKanvu::OnStart() {
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnSpringStart", &HudContentKanvu::Event_OnSpringStart);
    listen("OnSpringDescent", &HudContentKanvu::Event_OnSpringDescent);
    listen("PauseGameState", &HudContentKanvu::Event_PauseGameState);
    listen("RunCancelled", &HudContentKanvu::Event_RunEnded);
    listen("OnGameFinished", &HudContentKanvu::Event_RunEnded);
}

void HudContentKanvu::ShowGestureOverlay() {
    OverlaySystem::Instance().ShowOverlay(m_danceGesturesOverlayID, m_temporaryInventoryController);
}

void HudContentKanvu::HideGestureOverlay() { OverlaySystem::Instance().HideOverlay(m_danceGesturesOverlayID); }

void HudContentKanvu::Event_OnSpringStart(SpringTV::Type) {
    m_ringBanking->StartBankingFlow();
    ShowGestureOverlay();
}

void HudContentKanvu::Event_PauseGameState(bool paused) {
    if (paused) RewardParticleSystem::Instance()->Hide();
    else RewardParticleSystem::Instance()->Show();
}

void HudContentKanvu::Event_RunEnded() {
    m_ringBanking->Cancel();
    HideGestureOverlay();
    RewardParticleSystem::Instance()->DespawnAllParticles();
    RewardParticleSystem::Instance()->Show();
}
