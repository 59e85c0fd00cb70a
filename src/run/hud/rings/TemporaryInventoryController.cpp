#include "run/hud/rings/TemporaryInventoryController.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "common/ui/widgets/AnimatedCounter.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/wallets/RingStorage.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/powerups/monitors/ShieldMonitor.h"

REGISTER_TYPE(TemporaryInventoryController);

void TemporaryInventoryController::OnStart() {
    using Self = TemporaryInventoryController;
    m_originalPosition = m_positionController->AnchoredPosition();
    m_animatedCounter = GetObject().Find<AnimatedCounter>();
    m_animatedCounter->Initialise([this] { return GetHeldRings(); });
    EventDispatch::RegisterInterest("OnNewGameHudShown", this, &Self::ResetForNewRun);
    EventDispatch::RegisterInterest("OnSpringStart", this, &Self::Event_OnSpringStart);
    EventDispatch::RegisterInterest("OnSpringDescent", this, &Self::Event_OnSpringDescent);
    EventDispatch::RegisterInterest("OnSpringEnd", this, &Self::Event_OnSpringEnd);
}

void TemporaryInventoryController::ResetForNewRun() {
    StopRoutine(m_springEndCoroutine);
    DisableAmountOverride();
    UnpauseCounter(0);
    m_animatedCounter->UpdateCounter(/*forceUpdate=*/true);
    m_pulsing = m_inSpringSection = false;
    m_animation->Play("restore");
}

void TemporaryInventoryController::OnUpdate() {
    const int held = RingStorage::HeldRings();
    const bool pulse = held == 0 && IsVulnerable();
    if (held > m_lastHeld) {
        m_animation->Rewind("hop");
        m_animation->Play("hop");
    } else if (pulse != m_pulsing) {
        m_animation->CrossFade(pulse ? "pulse" : "restore",
                               pulse ? m_fadeToPulseLengthSeconds : m_fadeToRestoreLengthSeconds);
    }
    m_lastHeld = held;
    m_pulsing = pulse;
}

bool TemporaryInventoryController::IsVulnerable() const {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    return AppModes::InGame() && runner && !m_inSpringSection && !runner->Contacts().GetIsGhosted() &&
           !Zolt::IsBoosting() && !ShieldMonitor::IsShielded() && FTUEManager::IsTrackTutorialComplete();
}

int TemporaryInventoryController::GetHeldRings() const { return m_overriddenAmount.value_or(RingStorage::HeldRings()); }

void TemporaryInventoryController::OverrideAmount(int amount) {
    if (amount < 0) return;
    m_overriddenAmount = amount;
    m_animatedCounter->UpdateCounter(/*forceUpdate=*/true);
}

void TemporaryInventoryController::PauseCounter() const { m_animatedCounter->PauseCounter(); }

void TemporaryInventoryController::UnpauseCounter(float duration) const { m_animatedCounter->UnpauseCounter(duration); }

void TemporaryInventoryController::ResetPosition() const {
    m_positionController->SetAnchoredPosition(m_originalPosition);
    m_positionController->GetObject().SetLocalScale(Vector3(1));
}

void TemporaryInventoryController::FadeTo(float alpha, bool animate) {
    StopRoutine(m_fadeCoroutine);
    if (animate) m_fadeCoroutine = StartRoutine(Fade(alpha));
    else m_canvasGroup->SetAlpha(alpha);
}

Routine TemporaryInventoryController::Fade(float alpha) {
    while (m_canvasGroup->Alpha() != alpha) {
        co_await NextFrame();
        m_canvasGroup->SetAlpha(MoveTowards(m_canvasGroup->Alpha(), alpha, Clock::FrameTime() / m_fadeInOutDuration));
    }
}

void TemporaryInventoryController::Event_OnSpringStart(SpringType) {
    StopRoutine(m_springEndCoroutine);
    m_inSpringSection = true;
}

void TemporaryInventoryController::Event_OnSpringDescent(float) {
    ResetPosition();
    Show(/*animate=*/true);
}

void TemporaryInventoryController::Event_OnSpringEnd() {
    StopRoutine(m_springEndCoroutine);
    m_springEndCoroutine =
        StartRoutine(CallAfter(Seconds(m_springEndDelaySeconds), [this] { m_inSpringSection = false; }));
}
