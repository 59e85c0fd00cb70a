#include "run/bosses/Boss.h"
#include "common/events/EventDispatch.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/scene/SpawnPool.h"
#include "run/bosses/behaviours/BossAttack.h"
#include "run/bosses/behaviours/BossFlyBy.h"
#include "run/bosses/behaviours/BossFlyOff.h"
#include "run/bosses/behaviours/BossMineDeployment.h"
#include "run/bosses/behaviours/BossMissileChase.h"
#include "run/bosses/looks/BossAnimationController.h"
#include "run/bosses/looks/BossAudioController.h"
#include "run/bosses/looks/BossVisualController.h"
#include "run/cameras/FrontCamera.h"
#include "run/player/Zolt.h"
#include "services/analytics/GameAnalyticsCollector.h"

REGISTER_TYPE(Boss);

using enum BossBattleSystem::Phase::Types;

void Boss::OnCreate() {
    s_instance = this;
    const Object& root = GetObject();
    m_visualController = root.Find<BossVisualController>();
    m_animationController = root.Find<BossAnimationController>();
    m_audioController = root.Find<BossAudioController>();
    m_flyby = root.Find<BossFlyBy>();
    m_missileChase = root.Find<BossMissileChase>();
    m_mineDeployment = root.Find<BossMineDeployment>();
    m_flyOff = root.Find<BossFlyOff>();
    m_attack = root.Find<BossAttack>();
    SwitchBehaviours(Arrive);

    EventDispatch::RegisterInterest("OnBossBattlePhaseStart", this, &Boss::Event_OnBossBattlePhaseStart);
    EventDispatch::RegisterInterest("OnZoltResurrection", this, &Boss::RecallWeapons);
    EventDispatch::RegisterInterest("ResetTrackState", this, &Boss::Retire);
    EventDispatch::RegisterInterest("ResetGameState", this, &Boss::Event_ResetGameState);
}

void Boss::OnDisable() {
    if (s_instance == *this) s_instance = nullptr;
    if (const Ref<Object> anchor = Zolt::ScoreAnchor()) anchor->SetActive(false);
}

Ref<SoundClip> Boss::Music() const { return m_audioController ? m_audioController->Music() : nullptr; }

// Deactivates the boss at once, because its scene takes some frames to unload. In these frames, the boss could look for
// a track or a runner that no longer exists.
void Boss::Retire() {
    RecallWeapons();
    GetObject().SetActive(false);
}

void Boss::RecallWeapons() {
    if (m_pool) m_pool->ReturnAll();
}

void Boss::Event_OnBossBattlePhaseStart(int index) {
    const BossBattleSystem::Phase* phase = BossBattleSystem::GetPhase(index);
    if (!phase || !Active()) return;
    BeginPhase(*phase);
    m_visualController->SetVisible(phase->type != Arrive && phase->type != TransitionToAttack1 &&
                                   phase->type <= Vulnerable);
    SwitchBehaviours(phase->type);
    GameAnalyticsCollector::RunBossEvent(NameOf(phase->type));
}

void Boss::BeginPhase(const BossBattleSystem::Phase& phase) {
    if (phase.type == Intro) {
        BossBattleSystem::RecordEncounter();
    } else if (phase.HasMissiles()) {
        if (m_missileChase) m_missileChase->SetGameplay(phase.attackSettings, m_pool);
    } else if (phase.type == TransitionToAttack2) {
        if (m_mineDeployment) m_mineDeployment->StartBehaviour(phase.duration);
        if (FrontCamera::Instance()) FrontCamera::Instance()->TransitionToBackCamera(phase.duration, m_lookAtPoint);
    } else if (phase.type == Attack2) {
        if (m_mineDeployment) m_mineDeployment->SetGameplay(phase.attackSettings, m_pool);
    } else if (phase.type == Finish) {
        if (const Ref<Object> anchor = Zolt::ScoreAnchor()) anchor->SetActive(false);
    }
}

// Enables the behaviours for this phase and disables the others. Behaviours that are already enabled just continue.
void Boss::SwitchBehaviours(BossBattleSystem::Phase::Types type) {
    const std::pair<Ref<Component>, bool> behaviours[] = {
        {m_flyby, type == Intro},
        {m_missileChase, type == Attack1Intro || type == Attack1},
        {m_mineDeployment, type == TransitionToAttack2 || type == Attack2},
        {m_flyOff, type == TransitionToVulnerable || type == Vulnerable},
        {m_attack, type == Vulnerable},
    };
    for (const auto& [behaviour, on] : behaviours)
        if (behaviour) behaviour->SetEnabled(on);
}
