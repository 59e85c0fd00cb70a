/*
 * Keeps the marker over the hit box on screen and turns a gesture into an event that carries the
 * animation's phase. The owner enables the object, sets a hit box and starts the animation;
 * without a hit box, OnLateUpdate switches the object off again. A gesture or the window's timeout
 * leads to Close, which stops further input until the next SetHitBox.
 */
#include "run/bosses/hud/BossTargetReticule.h"
#include "common/events/EventDispatch.h"
#include "progress/stats/PlayerStats.h"
#include "run/bosses/behaviours/BossAttack.h"
#include "run/cameras/BehindCamera.h"
#include "run/cameras/UICamera.h"

REGISTER_TYPE(BossTargetReticule);

void BossTargetReticule::OnEnable() {
    EventDispatch::RegisterInterest("OnGestureInput", this, &BossTargetReticule::Event_OnGestureInput);
    EventDispatch::RegisterInterest("OnGestureWindowTimeOut", this, &BossTargetReticule::Close);
    EventDispatch::RegisterInterest("OnBossBattleOutroStart", this, &BossTargetReticule::Event_OnBossBattleOutroStart);
}

void BossTargetReticule::OnDisable() { EventDispatch::UnregisterAllInterest(this); }

void BossTargetReticule::SetHitBox(Ref<Object> hitPoint) {
    m_hitBox = hitPoint;
    m_acceptingTouch = true;
}

void BossTargetReticule::PlayReticuleAnim() {
    const float springs = float(PlayerStats::GetStat(PlayerStats::StatNames::SpringsPassed_Run));
    m_reticuleAnimator->GetObject().SetActive(true);
    // 25 springs with a limit of 50 read the curve at 0.5.
    m_reticuleAnimator->SetSpeed(m_speedIncrement.Evaluate(springs / float(m_springsToMax)));
}

void BossTargetReticule::OnLateUpdate() {
    if (m_hitBox) FollowHitBox();
    else GetObject().SetActive(false);
}

void BossTargetReticule::FollowHitBox() const {
    const Vector3 seen = BehindCamera::Instance()->GetCamera()->WorldToViewport(m_hitBox->Position());
    Object& reticule = GetObject();
    // Viewport coordinates link the two cameras: the same spot on screen, placed in the UI
    // camera's world.
    reticule.SetPosition(UICamera::Instance()->GetCamera()->ViewportToWorld(seen));
    reticule.SetLocalPosition({Vector2(reticule.LocalPosition()), 0});
}

// A tap that comes too early must not close the reticule.
void BossTargetReticule::Event_OnGestureInput(BossBattleSystem::GestureSettings::Types gesture) {
    const Ref<BossAttack> attack = BossAttack::Current();
    if (!m_acceptingTouch || !attack || !attack->IsInGestureWindow()) return;
    // Reads the phase before Close switches the animator's object off.
    EventDispatch::GenerateEvent("OnBossGestureInput", AnimationPhase(), gesture);
    Close();
}

void BossTargetReticule::Close() {
    m_acceptingTouch = false;
    DismissReticule();
}
