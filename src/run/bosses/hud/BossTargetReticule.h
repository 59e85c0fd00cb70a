#pragma once
#include "engine/animation/Animator.h"
#include "run/bosses/BossBattleSystem.h"

// The rings that close on a boss's weak spot, round after round. It hands the player's tap to the attack, with how far
// the round had come: the middle is best. It switches itself off when it has no spot.
class BossTargetReticule : public Component {
public:
    void SetHitBox(Ref<Object> hitPoint);
    void PlayReticuleAnim();
    void ResetReticule() { m_allowManualUpdate = true; }
    void DismissReticule() { m_reticuleAnimator->GetObject().SetActive(false); }

    bool IsAcceptingTouch() const { return Active() && m_acceptingTouch; }
    float AnimationPhase() const { return Repeat(m_reticuleAnimator->NormalisedTime(), 1); }

protected:
    void OnEnable() override;
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    void Event_OnGestureInput(BossBattleSystem::GestureSettings::Types gesture);
    void Event_OnBossBattleOutroStart() { m_hitBox = nullptr; }
    void Close();
    void FollowHitBox() const;

    // Authored
    Ref<Animator> m_reticuleAnimator;
    Curve m_speedIncrement; // its speed, over the run's share of so many springs
    int m_springsToMax = 50;

    Ref<Object> m_hitBox;
    bool m_acceptingTouch = false, m_allowManualUpdate = true;

    DESCRIBE(BossTargetReticule, Component, m_reticuleAnimator, m_speedIncrement, m_springsToMax, ResetReticule,
             DismissReticule)
};
