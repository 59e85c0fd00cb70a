#include "hud/rings/TemporaryInventoryController.h"
#include "app/EventDispatch.h"
#include "app/flow/GameState.h"
#include "player/Zolt.h"
#include "player/ZoltSplineTracker.h"
#include "run/powerups/monitors/ShieldMonitor.h"
#include "run/wallets/RingStorage.h"

REGISTER_TYPE(TemporaryInventoryController);

void TemporaryInventoryController::OnStart() {
    Counter()->Initialise(&RingStorage::HeldRings);
    EventDispatch::RegisterInterest("OnNewGameHudShown", this, &TemporaryInventoryController::ResetForNewRun);
}

bool TemporaryInventoryController::IsVulnerable() {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    return GameState::InGame() && runner && !runner->GetIsGhosted() && !runner->IsSpringJumping() &&
           !Zolt::IsBoosting() && !ShieldMonitor::IsShielded();
}

void TemporaryInventoryController::OnUpdate() {
    const int held = RingStorage::HeldRings();
    const bool pulse = held == 0 && IsVulnerable();
    if (std::exchange(m_pulsing, pulse) != pulse) m_animation->Play(pulse ? "pulse" : "restore");
    if (std::exchange(m_lastHeld, held) >= held) return;
    m_animation->Rewind("hop");
    m_animation->Play("hop");
}
