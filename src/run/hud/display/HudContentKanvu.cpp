#include "run/hud/display/HudContentKanvu.h"
#include "common/events/EventDispatch.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/bosses/BossPhases.h"
#include "run/hud/display/HudContent_PowerUpsKanvu.h"
#include "run/hud/display/HudContent_Revives.h"
#include "run/hud/display/HudContent_VriskMeterKanvu.h"
#include "run/hud/gestures/HudContent_HintBox.h"
#include "run/hud/rings/TemporaryInventoryController.h"
#include "run/hud/score/HudContent_FloatingScore.h"
#include "run/hud/score/HudContent_FriendDisplay.h"
#include "services/tuning/RunTuning.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/OverlaySystem.h"

REGISTER_TYPE(HudContentKanvu);

namespace {

OverlaySystem& Overlays() { return OverlaySystem::Instance(); }
Ref<HudContent_VriskMeterKanvu> Meter() { return HudContent_VriskMeterKanvu::Instance(); }
Ref<HudContent_PowerUpsKanvu> Offer() { return HudContent_PowerUpsKanvu::Instance(); }
Ref<HudContent_FriendDisplay> Rival() { return HudContent_FriendDisplay::Instance(); }

}

void HudContentKanvu::OnStart() {
    using Self = HudContentKanvu;
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &Self::Event_OnNewGameStarted,
                                    EventDispatch::Priority::Lowest);
    listen("PreRunRotationFinished", &Self::Event_PreRunRotationFinished);
    listen("PrepareHudNewGame", &Self::Event_PrepareHudNewGame);
    listen("OnNewGameHudShown", &Self::Event_OnNewGameHudShown);
    listen("OnSpringStart", &Self::Event_OnSpringStart);
    listen("OnSpringDescent", &Self::Event_OnSpringDescent);
    listen("OnSpringEnd", &Self::Event_OnSpringEnd);
    listen("OnBossBattlePhaseStart", &Self::Event_OnBossBattlePhaseStart);
    listen("OnBossBattleEnd", &Self::Event_OnBossBattleEnd);
    listen("OnPowerUpDisplayDone", &Self::Event_OnPowerUpDisplayDone);
    // In the tutorial, the boost meter appears with the first lesson, which is about changing lanes.
    listen("TutorialStrafeBegin", &Self::Event_OnPowerUpDisplayDone);
    listen("HeadStartActivated", &Self::Event_HeadStartActivated);
    listen("OnZoltDeath", &Self::Event_OnZoltDeath);
    listen("PauseGameState", &Self::Event_PauseGameState);
    listen("ResetGameState", &Self::Event_ResetGameState);
}

void HudContentKanvu::ShowGestureOverlay() {
    Overlays().ShowOverlay(m_danceGesturesOverlayID, m_temporaryInventoryController);
}

void HudContentKanvu::HideGestureOverlay() { Overlays().HideOverlay(m_danceGesturesOverlayID); }

void HudContentKanvu::HidePreRunOverlay() {
    StopRoutine(m_preRunWait);
    Overlays().HideOverlay(m_preRunContentOverlayID);
}

void HudContentKanvu::HideHintBox() const {
    if (m_springHintBox) m_springHintBox->HideHintBox();
}

void HudContentKanvu::CloseOverlays() {
    m_beforeStartLine = false;
    HidePreRunOverlay();
    HideGestureOverlay();
    HideHintBox();
    Overlays().HideOverlay(m_bossBattleContentOverlayID);
    Overlays().HideOverlay(m_tutorialGesturesOverlayID);
}

void HudContentKanvu::Event_OnNewGameStarted() {
    CloseOverlays();
    m_beforeStartLine = true;
    if (!TutorialProgress::IsTrackTutorialEnabled()) return;
    Overlays().ShowOverlay(m_preRunContentOverlayID);
    Overlays().ShowOverlay(m_tutorialGesturesOverlayID);
}

void HudContentKanvu::Event_PreRunRotationFinished() {
    if (m_beforeStartLine && !m_preRunWait && !TutorialProgress::IsTrackTutorialEnabled())
        m_preRunWait = StartRoutine(ShowPreRunOverlaySoon());
}

Routine HudContentKanvu::ShowPreRunOverlaySoon() {
    co_await Seconds(WaitForTransitionStartDelay);
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    Overlays().ShowOverlay(m_preRunContentOverlayID);
}

void HudContentKanvu::Event_PrepareHudNewGame() {
    if (Offer()) Offer()->Initialise();
    if (Meter()) Meter()->Initialise(Offer() && Offer()->PowerUpsAvailable());
    if (HudContent_Revives::NotNull()) HudContent_Revives::Instance()->Initialise();
    if (HudContent_FloatingScore::NotNull()) HudContent_FloatingScore::Instance()->ResetPool();
}

void HudContentKanvu::Event_OnNewGameHudShown() {
    m_beforeStartLine = false;
    HidePreRunOverlay();
    if (RewardParticleSystem::NotNull()) RewardParticleSystem::Instance()->Show();
}

void HudContentKanvu::Event_OnPowerUpDisplayDone() {
    if (Meter()) Meter()->OnPreRunDone();
}

void HudContentKanvu::Event_HeadStartActivated(bool) {
    if (Offer()) Offer()->Hide(/*runnerDead=*/false);
    if (Meter()) Meter()->ShowWhenAllowed();
}

void HudContentKanvu::Event_OnSpringStart(SpringType) {
    if (TutorialProgress::IsTutorialEnabled()) return;
    if (Meter()) Meter()->OnSpringStart();
    if (Rival()) Rival()->OnSpringStart();
    if (BossBattleSystem::IsEnabled()) return;

    if (m_springHintBox && RunTuning().SpringSection().showHintBox) m_springHintBox->ShowHintBoxDelayed();
    ShowGestureOverlay();
}

void HudContentKanvu::Event_OnSpringDescent(float) {
    if (Meter()) Meter()->OnSpringDescent();
    HideHintBox();
    HideGestureOverlay();
}

void HudContentKanvu::Event_OnSpringEnd() {
    if (Meter()) Meter()->OnSpringEnd();
    if (Rival()) Rival()->OnSpringEnd();
}

void HudContentKanvu::Event_OnBossBattlePhaseStart(int phase) {
    if (Meter()) Meter()->OnBossBattlePhaseStart(phase);
    if (Rival()) Rival()->OnBossBattlePhaseStart(phase);
    if (IsBossPhase(phase, BossPhaseType::Arrive)) Overlays().ShowOverlay(m_bossBattleContentOverlayID);
}

void HudContentKanvu::Event_OnBossBattleEnd() { Overlays().HideOverlay(m_bossBattleContentOverlayID); }

void HudContentKanvu::Event_OnZoltDeath(std::string_view) {
    if (Offer()) Offer()->Hide(/*runnerDead=*/true);
}

void HudContentKanvu::Event_PauseGameState(bool paused) {
    if (!Meter()) return;
    if (paused) Meter()->Hide();
    else Meter()->ShowWhenAllowed();
}
