#include "run/hud/rings/TemporaryInventoryController.h"
#include "app/modes/GameState.h"
#include "common/events/EventDispatch.h"
#include "meta/wallets/RingStorage.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/powerups/monitors/ShieldMonitor.h"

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
