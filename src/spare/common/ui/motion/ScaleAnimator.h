#pragma once
#include "core/Engine.h"

// Scales its object between two sizes along a curve: once, again and again, or back and forth. Stops while the game is
// paused.
class ScaleAnimator : public Component {
public:
    ENUMERATION(LoopType, Clamp, Loop, PingPong)

    void Action_ScaleForwards() { Run(true, m_loop); }
    void Action_ScaleBackwards() { Run(false, LoopType::Clamp); }

private:
    void Run(bool forwards, LoopType looping);
    Routine Animate();
    bool Advance();

    Curve m_scaleAnimation;
    Vector3 m_startScale{1}, m_endScale{1};
    float m_animateDuration = 1;
    LoopType m_loop = LoopType::Clamp;

    float m_currentTime = 0;
    bool m_forwards = true;
    LoopType m_loopingType = LoopType::Clamp;
    Ref<Running> m_animation;

    DESCRIBE(ScaleAnimator, Component, m_scaleAnimation, m_startScale, m_endScale, m_animateDuration, m_loop,
             Action_ScaleForwards, Action_ScaleBackwards)
};
