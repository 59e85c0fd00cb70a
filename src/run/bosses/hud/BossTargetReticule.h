#pragma once
#include "engine/animation/Animator.h"
#include "run/bosses/BossBattleSystem.h"

// The target marker on a boss's weak spot: circles that shrink again and again. A tap is best in the middle of the
// animation.
class BossTargetReticule : public Component {
public:
    void SetHitBox(Ref<Object> hitPoint);
    void PlayReticuleAnim();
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

    Ref<Animator> m_reticuleAnimator;
    // Playback speed of m_reticuleAnimator, not an increment. Input: springs passed in this run / m_springsToMax.
    Curve m_speedIncrement;
    int m_springsToMax = 50;

    Ref<Object> m_hitBox;
    bool m_acceptingTouch = false;

    DESCRIBE(BossTargetReticule, Component, m_reticuleAnimator, m_speedIncrement, m_springsToMax, DismissReticule)
};
