#include "menus/missions/MissionCardHUD.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "common/ui/timing/UnscaledTimeAnimation.h"
#include "common/ui/timing/VessaEventTimer.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/sound/SoundClip.h"
#include "progress/tutorial/TutorialProgress.h"

REGISTER_TYPE(MissionCardHUD);

namespace {

// True if the mission makes progress in every frame of a run.
bool CountsEveryFrame(const Mission& mission) {
    const StatListener::StatType stat = mission.Specification().Common().statType;
    return stat == StatListener::StatType::RunDistance || stat == StatListener::StatType::ScorePoints;
}

}

void MissionCardHUD::OnCreate() {
    m_timer->RegisterForTimerRun(Bind<&MissionCardHUD::PlayIntroAnimation>(this));
    m_timer->RegisterForTimerReset(Bind<&MissionCardHUD::PlayIntroAnimation>(this));
    m_timer->RegisterForTimerFinish(Bind<&MissionCardHUD::OnTimerFinished>(this));
    EventDispatch::RegisterInterest("OnSpringStart", this, &MissionCardHUD::Event_OnSpringStart);
    EventDispatch::RegisterInterest("OnBossBattleIntroStart", this, &MissionCardHUD::MakeWay);
    EventDispatch::RegisterInterest("OnSpringEnd", this, &MissionCardHUD::ComeBack);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &MissionCardHUD::Event_OnNewGameStarted);
}

void MissionCardHUD::OnEnable() {
    SetupMissionCard();
    m_keepCardsOnScreen = Missions().KeepCardsOnScreen();
    m_animation->Sample("Mission Hide HUD", 1);
    TryShowMissionCard();
}

void MissionCardHUD::OnDisable() {
    StopListening();
    m_pendingCompleteAnimation = false;
    m_presence = Presence::Hidden;
    if (m_progressParticle) m_progressParticle->Stop();
}

void MissionCardHUD::UpdateTrackedMission() {
    StopListening();
    MissionCardBase::UpdateTrackedMission();
    if (!m_mission) return;
    m_shownAmount = m_mission->Amount();
    m_mission->RegisterOnProgress(Bind<&MissionCardHUD::OnProgress>(this));
    m_mission->RegisterOnComplete(Bind<&MissionCardHUD::OnComplete>(this));
}

void MissionCardHUD::StopListening() {
    if (!m_mission) return;
    m_mission->UnregisterOnProgress(Bind<&MissionCardHUD::OnProgress>(this));
    m_mission->UnregisterOnComplete(Bind<&MissionCardHUD::OnComplete>(this));
}

// Plays the sound and the particles each time the mission makes progress. If that happens in every frame, plays them
// only when another 10% of the goal is reached.
void MissionCardHUD::OnProgress() {
    const int amount = m_mission->Amount();
    if (amount == m_shownAmount) return;
    const auto stepOf = [this](std::int64_t units) { return units * cheersPerMission / m_mission->TargetAmount(); };
    const bool cheers = !CountsEveryFrame(*m_mission) || stepOf(amount) != stepOf(m_shownAmount);
    m_shownAmount = amount;

    if (cheers) Audio::PlayClip(m_progressSound, /*loop=*/false);
    if (cheers && m_progressParticle && m_keepCardsOnScreen && CardVisible()) m_progressParticle->Play();
    if (m_presence != Presence::Hidden) UpdateDisplay();
    if (!CardVisible() || !m_keepCardsOnScreen) m_timer->Run(m_progressDisplayDuration);
}

void MissionCardHUD::OnComplete(Mission&) {
    Missions().AdvanceAndCreateMission(m_trackedSlotIndex, /*force=*/false);
    if (CardVisible()) return PlayCompleteAnimation();
    m_pendingCompleteAnimation = true;
    if (m_keepCardsOnScreen) PlayIntroAnimation();
    else OnProgress();
}

void MissionCardHUD::OnTimerFinished() {
    if (ShouldHideMissionCard()) PlayHideAnimation();
}

void MissionCardHUD::TryShowMissionCard() {
    if (!ShouldHideMissionCard() && !TutorialProgress::IsTrackTutorialEnabled()) m_timer->Run(m_introDisplayDuration);
}

bool MissionCardHUD::ShouldHideMissionCard() const {
    return !m_keepCardsOnScreen || !m_mission || m_bossOrSpringInProgress || m_mission->IsMissionComplete();
}

void MissionCardHUD::PlayIntroAnimation() {
    if (m_presence != Presence::Hidden || (m_bossOrSpringInProgress && !m_pendingCompleteAnimation)) return;
    m_presence = Presence::Entering;
    m_animation->Play("Mission Intro HUD", [this] { OnIntroAnimationComplete(); });
    Audio::PlayClip(m_animateInSound, /*loop=*/false);
}

void MissionCardHUD::OnIntroAnimationComplete() {
    m_presence = Presence::Visible;
    if (m_pendingCompleteAnimation) PlayCompleteAnimation();
    else if (m_bossOrSpringInProgress) PlayHideAnimation();
}

void MissionCardHUD::PlayCompleteAnimation() {
    m_pendingCompleteAnimation = false;
    m_animation->Play("Mission Completed HUD");
    m_timer->Run(m_completeDisplayDuration);
    Audio::PlayClip(m_completeSound, /*loop=*/false);
}

void MissionCardHUD::PlayHideAnimation() {
    if (!CardVisible()) return;
    m_presence = Presence::Hidden;
    if (m_progressParticle) m_progressParticle->Stop();
    m_animation->Play("Mission Hide HUD", [this] { TryRefreshMissionCard(); });
    Audio::PlayClip(m_animateOutSound, /*loop=*/false);
}

void MissionCardHUD::TryRefreshMissionCard() {
    const Ref<Mission> next = Missions().GetMission(m_trackedSlotIndex);
    if (!next || next == m_mission) return;
    SetupMissionCard();
    m_timer->Run(m_introDisplayDuration);
}

void MissionCardHUD::MakeWay() {
    m_bossOrSpringInProgress = m_keepCardsOnScreen;
    if (m_bossOrSpringInProgress && m_mission && !m_mission->IsMissionComplete()) PlayHideAnimation();
}

void MissionCardHUD::ComeBack() {
    m_bossOrSpringInProgress = false;
    if (Active()) TryShowMissionCard();
}
