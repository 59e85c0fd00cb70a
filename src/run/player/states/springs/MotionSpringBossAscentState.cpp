#include "run/player/states/springs/MotionSpringBossAscentState.h"
#include "progress/stats/StatListener.h"
#include "run/bosses/behaviours/BossAttack.h"
#include "run/player/states/MotionStateMachine.h"
#include "run/player/states/springs/MotionSpringBossAttackState.h"

void MotionSpringBossAscentState::Enter() {
    MotionSpringAscentState::Enter();
    StatListener::InvokeStat(StatListener::StatType::SpringJump);
    // Skip the phases that take place on the track, because the runner has left the track.
    while (BossBattleSystem::CurrentPhase() && BossBattleSystem::CurrentPhase()->HasTrack())
        BossBattleSystem::Instance()->NextPhase();
    if (const Ref<BossAttack> attack = BossAttack::Current()) attack->StartBehaviour();
}

void MotionSpringBossAscentState::HangAtApex() {
    StateMachine().RequestState(std::make_unique<MotionSpringBossAttackState>(Launch()));
}
