#include "run/hud/display/HudTopBarOverlay.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/wallets/RingStorage.h"
#include "run/hud/score/HudContent_ScoreKanvu.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "shell/stacks/OverlaySystem.h"

REGISTER_TYPE(HudTopBarOverlay);

namespace {

Ref<HudContent_ScoreKanvu> Score() { return HudContent_ScoreKanvu::Instance(); }

}

void HudTopBarOverlay::OnStart() {
    OverlayRoot::OnStart();
    using Self = HudTopBarOverlay;
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("PrepareHudNewGame", &Self::Event_PrepareHudNewGame);
    listen("OnHudVisible", &Self::Event_OnHudVisible);
    listen("PauseGameState", &Self::Event_PauseGameState);
    listen("OnBossBattlePhaseStart", &Self::Event_OnBossBattlePhaseStart);
    listen("OnGameFinished", &Self::Close);
    listen("RunCancelled", &Self::Close);
    listen("DisableGameState", &Self::Close);
}

std::string HudTopBarOverlay::StarRingsText() const { return std::to_string(RingStorage::TotalStarRings()); }

// Unlike the back key, the pause button also works while a spring jump waits for the new track.
void HudTopBarOverlay::Action_PauseGame() {
    if (!AppModes::InGame() || Zolt::Tracker()->IsDead()) return;
    AppModes::RequestMode(AppMode::PauseMenu);
    EventDispatch::GenerateEvent("PauseModeEnabled");
}

void HudTopBarOverlay::Event_PrepareHudNewGame() {
    OverlaySystem::Instance().ShowOverlay(this);
    if (Score()) Score()->Initialise();
}

void HudTopBarOverlay::Event_OnHudVisible(bool visible) {
    if (visible) m_pauseButton->SetActive(!TutorialProgress::IsTrackTutorialEnabled());
}

void HudTopBarOverlay::Event_PauseGameState(bool paused) {
    if (Score()) Score()->PauseGameState(paused);
}

void HudTopBarOverlay::Event_OnBossBattlePhaseStart(int phase) {
    if (Score()) Score()->OnBossBattlePhaseStart(phase);
}
