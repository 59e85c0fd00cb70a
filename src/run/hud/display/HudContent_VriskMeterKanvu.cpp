#include "run/hud/display/HudContent_VriskMeterKanvu.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "common/ui/motion/QVSlideAnimator.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "run/bosses/BossPhases.h"
#include "run/powerups/monitors/VriskMeter.h"
#include "shell/stacks/OverlayRoot.h"
#include "shell/stacks/OverlaySystem.h"

REGISTER_TYPE(HudContent_VriskMeterKanvu);

namespace {

float MeterValue() { return VriskMeter::NotNull() ? VriskMeter::Instance()->Value() : 0; }

}

void HudContent_VriskMeterKanvu::OnStart() {
    using Self = HudContent_VriskMeterKanvu;
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnVriskMeterFilled", &Self::Event_OnVriskMeterFilled);
    listen("OnVriskMeterTriggered", &Self::Event_OnVriskMeterTriggered);
    listen("OnVriskStarted", &Self::Event_OnVriskStarted);
    listen("OnVriskFinished", &Self::Event_OnVriskFinished);
    listen("OnGameResume", &Self::RestoreLook);
    listen("OnZoltResurrection", &Self::RestoreLook);
}

void HudContent_VriskMeterKanvu::Initialise(bool powerUpsAvailable) {
    m_run = {.vriskBarShowDue = !powerUpsAvailable, .donePreRun = !powerUpsAvailable};
    ShowAsFull(false);
    UpdateMeterBar(0);
    m_showVriskMeterTrigger->GetObject().SetActive(false);
}

void HudContent_VriskMeterKanvu::OnUpdate() {
    UpdateMeterBar(MeterValue());
    if (m_run.vriskBarShowDue) Show();
    if (m_run.vriskReadyAlertDue && ShouldShowVriskReadyAlert()) ShowReadyAlert();
}

void HudContent_VriskMeterKanvu::UpdateMeterBar(float progress) { m_vriskFillDisplay->SetFill(progress); }

Vector2 HudContent_VriskMeterKanvu::ManaTargetPosition() const {
    return {m_vriskFillDisplay ? Rectangle::Of(*m_vriskFillDisplay).Width() * MeterValue() : 0, 0};
}

bool HudContent_VriskMeterKanvu::ShouldShowVriskMeter() const {
    return !m_run.visible && !m_run.fightingBoss && m_run.donePreRun && !m_run.bankingOrDancing;
}

void HudContent_VriskMeterKanvu::Show() {
    if (!ShouldShowVriskMeter()) return;
    m_run.visible = true;
    m_run.vriskBarShowDue = false;
    m_showVriskMeterTrigger->GetObject().SetActive(true);
    m_showVriskMeterTrigger->SlideOn();
    EventDispatch::GenerateEvent("OnVriskMeterAppearing");
}

void HudContent_VriskMeterKanvu::Hide() {
    if (!m_run.visible) return;
    m_run.visible = m_run.vriskBarShowDue = false;
    m_showVriskMeterTrigger->SlideOff();
    EventDispatch::GenerateEvent("OnVriskMeterDisappearing");
}

void HudContent_VriskMeterKanvu::OnSpringStart() {
    m_run.flying = m_run.bankingOrDancing = true;
    Hide();
}

void HudContent_VriskMeterKanvu::OnSpringEnd() {
    m_run.flying = false;
    Show();
}

void HudContent_VriskMeterKanvu::OnBossBattlePhaseStart(int phase) {
    if (IsBossPhase(phase, BossPhaseType::Finish)) m_run.fightingBoss = false;
    if (!IsBossPhase(phase, BossPhaseType::Arrive)) return;
    m_run.fightingBoss = true;
    Hide();
}

void HudContent_VriskMeterKanvu::ShowAsFull(bool full) const {
    for (const Ref<Object> object : m_vriskEnabled) object->SetActive(full);
    m_vriskDisabled->SetActive(!full);
}

void HudContent_VriskMeterKanvu::ShowReadyAlert() {
    m_run.vriskReadyAlertDue = false;
    ShowAsFull(true);
    m_vriskBarAnimator->SetTrigger("ready");

    const Ref<OverlayRoot> alert = OverlaySystem::Instance().FindOverlayRoot(m_vriskReadyOverlayID);
    if (!alert) return;
    OverlaySystem::Instance().ShowOverlay(alert);
    if (const Ref<Object> look = alert->GetNamedReference("VriskReady")) look->Get<Animator>().SetTrigger("ready");
}

void HudContent_VriskMeterKanvu::RestoreLook() {
    if (m_run.filled || m_run.vrisking) m_vriskBarAnimator->SetTrigger("ready");
    if (m_run.vrisking) m_vriskBarAnimator->SetTrigger("used");
}

void HudContent_VriskMeterKanvu::Event_OnVriskMeterFilled() {
    if (MeterValue() >= 1 && !m_run.filled) m_run.filled = m_run.vriskReadyAlertDue = true;
}

void HudContent_VriskMeterKanvu::Event_OnVriskMeterTriggered(bool accepted) {
    if (!accepted) return void(Audio::PlayClip(m_vriskMeterBlockedAudio, /*loop=*/false));
    if (m_run.filled) m_vriskBarAnimator->SetTrigger("used");
    m_run.filled = m_run.vriskReadyAlertDue = false;
    ShowAsFull(false);
}

void HudContent_VriskMeterKanvu::Trigger_VriskMeterSelected() { VriskMeter::Instance()->Trigger_VriskMeterSelected(); }

void HudContent_VriskMeterKanvu::Trigger_DebugVriskFilled() {
    VriskMeter::Instance()->IncreaseVriskValue(1);
    VriskMeter::Instance()->SetValue(1);
    Event_OnVriskMeterFilled();
}
